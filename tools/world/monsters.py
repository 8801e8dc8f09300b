"""Monsters and bosses, and the cards that only serve as food (wisps) or for sale (hens)."""

# Card id (race 2, quality, type, number), role, normal attack, name, silhouette, skill schools, description.
MONSTERS = [
    (211028, "guard", "claw", "Gloom Boar", "charging-bull", "wild shield stone stone", "Runs at things until they aren't there."),
    (212029, "striker", "claw", "Gutter Rat", "rat", "wild shadow venom shadow", "Where there is one, there are none of your biscuits."),
    (212082, "striker", "shade", "Cellar Bat", "bat", "grave storm shadow grave", "Hangs around."),
    (213024, "mage", "sting", "Marsh Slime", "slime", "venom tide venom venom", "Was somebody's soup."),
    (222051, "archer", "sting", "Web Stalker", "spider-alt", "venom shadow venom venom", "Knits. You won't like it."),
    (222053, "striker", "claw", "Dire Wolf", "direwolf", "wild wild wild shadow", "The pack's loudest opinion."),
    (211011, "fighter", "hammer", "Goblin Basher", "goblin-head", "stone blade blade stone", "Thinks with his club."),
    (212012, "archer", "arrow", "Goblin Sneak", "goblin", "hunt shadow shadow hunt", "Thinks he is invisible. He isn't."),
    (213013, "mage", "fire", "Goblin Hexer", "ceremonial-mask", "flame grave venom flame", "One spell, two eyebrows. Now no eyebrows."),
    (211014, "guard", "fist", "Mud Golem", "golem-head", "stone stone shield stone", "Dries up when you ask it about its feelings."),
    (212015, "striker", "claw", "Cackler", "hyena-head", "wild revel wild wild", "Knows one joke. You are in it."),
    (221016, "fighter", "sword", "Orc Raider", "orc-head", "blade blade blade blade", "Left his village to see the world burn."),
    (221017, "guard", "hammer", "Bridge Troll", "troll", "stone shield stone stone", "The toll is everything."),
    (222018, "archer", "arrow", "Bandit", "bandit", "hunt revel hunt hunt", "Your money or his feelings."),
    (223019, "mage", "shade", "Cultist", "cultist", "grave grave star grave", "Joined for the hats."),
    (222020, "striker", "sting", "Sand Sting", "scorpion", "venom shield venom venom", "Both ends are the wrong end."),
    (221021, "fighter", "shade", "Restless Dead", "shambling-zombie", "grave venom grave grave", "Slow, but has all the time there is."),
    (231022, "fighter", "hammer", "Hill Giant", "giant", "stone blade stone stone", "Steps on towns. Says sorry."),
    (232023, "archer", "shade", "Beaked Spy", "kenku-head", "shadow storm hunt shadow", "Repeats everything, to everybody."),
    (233025, "mage", "water", "Ice Shade", "ice-golem", "frost frost frost frost", "Closes doors behind it. From the wrong side."),
    (231026, "fighter", "fist", "Maze Bull", "minotaur", "blade stone blade stone", "Knows the way out. Won't tell."),
    (233027, "mage", "shade", "Night Imp", "imp-laugh", "grave revel flame grave", "Whispers bad ideas. Keeps the good ones."),
    (241061, "guard", "claw", "The Great Bear", "polar-bear", "wild wild shield wild", "What a brave heart becomes when it is very, very cross."),
    # Bosses (race 9), one for each chapter, and those of the tower.
    (931501, "guard", "hammer", "The Thorn King", "evil-tree", "stone venom stone venom", "The first tree that the Gloom taught to hate."),
    (932502, "archer", "sting", "Mother Szil", "masked-spider", "venom shadow venom venom", "Her children send their love. All of them."),
    (941503, "fighter", "claw", "The Drowned King", "sea-serpent", "tide blade tide tide", "Asked the sea for help. It said yes."),
    (943504, "mage", "magic", "Madam Mirror", "medusa-head", "star grave star stone", "Wants to be looked at. Just once."),
    (942505, "striker", "claw", "Triple Ruin", "hydra", "flame wild venom flame", "Votes before every bite. It's always yes."),
    (951506, "fighter", "shade", "Nocthar", "daemon-skull", "grave shadow grave grave", "The Long Night himself. Cracked the Lantern to see what was inside, and it was light."),
    (951507, "guard", "hammer", "The Iron Sleeper", "totem-head", "shield stone shield stone", "Sits on the top floor and dreams of more floors."),
    (953508, "mage", "fire", "The World Worm", "double-dragon", "flame frost flame star", "Too large for one hero. Bring the whole town."),
]

# Wisps are fed to heroes: id, name, silhouette, experience, description.
WISPS = [
    (213098, "Glow Wisp", "candle-flame", 500, "Feed it to a hero. It tickles."),
    (213104, "Bright Wisp", "fluffy-flame", 2000, "A small light with a large future inside somebody else."),
    (213105, "Old Wisp", "lantern-flame", 8000, "Has seen things, and shows them to the hero who eats it."),
    (223099, "Star Wisp", "flame-spin", 30000, "Fell from the Lantern's rim and never stopped glowing."),
    (213107, "Sun Wisp", "sun", 100000, "A mouthful of noon."),
]

# Hens are sold: id, name, silhouette, price, description.
HENS = [
    (211102, "Speckled Hen", "chicken", 1000, "Lays copper eggs. Sells well."),
    (211100, "Silver Hen", "chicken", 5000, "Lays silver eggs, and lets everybody know."),
    (211103, "Town Rooster", "rooster", 10000, "Lays nothing, but looks expensive."),
    (221101, "Golden Hen", "chicken", 30000, "The reason for most of the locks in Emberhold."),
    (221106, "Sun Rooster", "rooster", 100000, "Wakes the sun. The sun pays well to be left alone."),
]
