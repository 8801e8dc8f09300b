"""The heroes of the sample world.

The tale: the Sun Lantern once hung over five lands. One night it cracked, and its embers fell. Whoever found one
and kept it burning became a hero. The Gloom crept in where no ember fell.
"""

# Peoples: key -> (hue, home).
PEOPLES = {
    "hearth": (18, "The forge town of Emberhold"),
    "wild": (105, "The Greenwood"),
    "tide": (190, "The Pearl Isles"),
    "star": (262, "The observatory of Nimbel"),
    "dusk": (335, "The Hollow Court"),
    "elder": (44, "The time before the Lantern"),
    "guest": (310, "The great festivals"),
    "gloom": (225, "The Gloom"),
}

# Number of the hero (the last three digits of his card ids), people, type (1 strength, 2 agility, 3 wisdom), lowest
# quality, role, normal attack, name, silhouette, silhouette from purple on ("": the same), schools of his skills
# (white, green, blue, purple), description.
HEROES = [
    # Hearth
    (14, "hearth", 1, 1, "guard", "sword", "Ember Guard", "swordman", "black-knight-helm", "blade shield flame shield", "Swore to keep one candle lit. Has kept it through nine wars and a very wet spring."),
    (1, "hearth", 1, 1, "fighter", "sword", "Cinder Squire", "pikeman", "mounted-knight", "flame shield blade blade", "Too young for a sword, so he brought the longest stick he could find."),
    (83, "hearth", 3, 1, "healer", "light", "Sister Tallow", "nun-face", "", "light light shield light", "Her candles burn exactly as long as a wounded soldier needs them to."),
    (33, "hearth", 1, 2, "fighter", "fist", "Big Matti", "strong-man", "", "stone blade shield stone", "Won every prize at every fair. Was kindly asked to stop coming."),
    (32, "hearth", 2, 2, "striker", "sword", "Jill Downwards", "acrobatic", "", "blade revel shadow revel", "Jumps first and looks on the way down."),
    (31, "hearth", 1, 3, "guard", "hammer", "Borun the Smith", "dwarf-face", "dwarf-helmet", "stone shield shield flame", "Forged the gate of Emberhold. It still doesn't close, and he won't discuss it."),
    (34, "hearth", 3, 3, "mage", "fire", "Kindle", "spark-spirit", "", "flame star flame flame", "A flame that learned to talk. Mostly it says: closer."),
    (45, "hearth", 1, 3, "striker", "sword", "Dame Corva", "swordwoman", "samurai-helmet", "blade blade blade blade", "Rides in front. Dust is for other people."),
    (47, "hearth", 1, 4, "guard", "sword", "King Aldermar", "old-king", "throne-king", "shield blade shield flame", "Gave away his crown in a hard winter. The people gave it back, polished."),
    (48, "hearth", 3, 5, "mage", "fire", "Helia Dawncaller", "sun-priest", "", "flame light light flame", "On first-name terms with the morning."),
    # Wild
    (36, "wild", 2, 1, "archer", "arrow", "Marten", "bowman", "archer", "hunt hunt wild hunt", "Speaks little, walks softly, and has never once paid for dinner."),
    (201, "wild", 2, 1, "striker", "claw", "Russet", "fox", "fox-head", "wild shadow shadow shadow", "Red by day, redder by night. The henhouse has written several letters."),
    (55, "wild", 1, 1, "fighter", "claw", "Gorse", "boar", "", "wild stone wild stone", "Has two speeds: asleep, and through the wall."),
    (51, "wild", 2, 1, "guard", "claw", "Quill", "porcupine", "", "hunt wild shield hunt", "Hugs are available on request, at your own risk."),
    (59, "wild", 3, 1, "healer", "water", "Prince Croak", "frog", "frog-prince", "tide tide light revel", "Says he is a prince turned frog. Nobody has asked."),
    (58, "wild", 2, 2, "striker", "claw", "Tuftail", "squirrel", "", "stone hunt revel revel", "Buried ten thousand nuts and one treasure. Remembers neither."),
    (56, "wild", 3, 2, "mage", "sting", "Nan Thistle", "witch-face", "", "venom venom venom venom", "Her cures are free. The cures for her cures cost extra."),
    (50, "wild", 1, 2, "guard", "claw", "Old Bruin", "bear-head", "", "wild wild shield wild", "Wakes up in spring. Wakes up angry in winter."),
    (53, "wild", 2, 3, "archer", "arrow", "Sylwen", "woman-elf-face", "elf-helmet", "hunt storm hunt hunt", "Can shoot a raindrop in half, and then the halves."),
    (60, "wild", 2, 3, "striker", "claw", "Greymane", "wolf-head", "werewolf", "wild blade wild shadow", "A gentleman eleven months of the year. Mind the moon."),
    (54, "wild", 2, 4, "archer", "arrow", "Tarrow", "centaur", "", "hunt hunt hunt wild", "Never lost a race. Never found a chair."),
    (52, "wild", 3, 4, "healer", "hammer", "Mossbeard", "tree-face", "", "light light stone venom", "Still thinking about a question your grandfather asked him."),
    (57, "wild", 1, 5, "fighter", "claw", "Rannoc Stagheart", "stag-head", "", "wild storm wild wild", "The forest bows when he passes. It saves him trouble with his antlers."),
    # Tide
    (76, "tide", 3, 1, "mage", "water", "Oresa", "mermaid", "", "tide tide tide tide", "Sings storms to sleep. Some of them snore."),
    (69, "tide", 3, 1, "healer", "water", "Little Brine", "seahorse", "", "tide tide frost light", "Gallops bravely. Arrives eventually."),
    (62, "tide", 1, 1, "guard", "claw", "Sidestep", "sad-crab", "", "shield shield stone shield", "Has gone sideways into every fight, and out of none."),
    (67, "tide", 2, 2, "archer", "water", "Stilt", "heron", "", "hunt storm tide storm", "Stands on one leg for hours. It is a technique, thank you."),
    (63, "tide", 1, 2, "guard", "fist", "Old Shellback", "sea-turtle", "turtle", "stone stone shield tide", "Three hundred years old, and late for all of them."),
    (61, "tide", 2, 3, "striker", "sword", "Captain Rusk", "pirate-captain", "", "shadow revel blade revel", "Lost his ship, his map and one boot at cards. Won a bigger ship."),
    (64, "tide", 1, 3, "striker", "claw", "Grin", "shark-jaws", "", "wild wild tide wild", "Smiles a great deal. Please don't smile back."),
    (65, "tide", 3, 4, "mage", "bolt", "Lady Veil", "jellyfish", "", "venom storm storm venom", "Lovely to look at, from over there."),
    (66, "tide", 1, 5, "fighter", "water", "Thalor Reefking", "triton-head", "", "tide shield tide tide", "Rules three quarters of the world and complains about the damp."),
    # Star
    (200, "star", 1, 1, "fighter", "fist", "Cogwin", "robot-golem", "metal-golem-head", "shield star shield storm", "Built to carry books. Reads them now, and has opinions."),
    (73, "star", 3, 1, "healer", "light", "Hoot the Page", "barn-owl", "owl", "star light light star", "Knows every page in the library by its taste."),
    (70, "star", 3, 2, "mage", "magic", "Master Orrin", "wizard-face", "", "star star star star", "Has forgotten more magic than most people learn, mainly on Tuesdays."),
    (78, "star", 2, 2, "striker", "bolt", "Flicker", "quick-man", "", "storm storm shadow storm", "Arrives shortly before leaving. Hard on shoes."),
    (71, "star", 3, 3, "mage", "magic", "Vela Nightpost", "witch-flight", "", "star storm star frost", "Delivers comets. Somebody has to sign for them."),
    (72, "star", 2, 4, "archer", "bolt", "Skylark", "pegasus", "", "storm storm hunt storm", "Afraid of one thing only: low ceilings."),
    (79, "star", 3, 4, "healer", "magic", "Azim the Granted", "djinn", "", "light star revel light", "Three wishes a customer. No wishing for more customers."),
    (75, "star", 2, 4, "guard", "claw", "Goldbeak", "griffin-symbol", "", "wild shield star storm", "Guards the telescope. Nobody has told him what it does."),
    (74, "star", 3, 5, "mage", "magic", "Riddle", "greek-sphinx", "egyptian-sphinx", "star grave star star", "Asks three questions. You have already failed the first."),
    # Dusk
    (85, "dusk", 1, 1, "fighter", "sword", "Rattles", "skeleton", "", "grave shield blade grave", "Died once. Did not care for it."),
    (81, "dusk", 2, 1, "archer", "shade", "Corvin", "raven", "", "shadow storm hunt shadow", "Brings bad news gently and good news late."),
    (86, "dusk", 3, 2, "mage", "shade", "Boo", "ghost", "spectre", "grave grave frost grave", "Haunts a bakery. The bread has never been better."),
    (88, "dusk", 2, 2, "striker", "claw", "Midnight", "cat", "bastet", "shadow revel shadow shadow", "Nine lives, eight warnings."),
    (90, "dusk", 1, 2, "guard", "fist", "Strawman Jack", "scarecrow", "", "shield venom stone grave", "Secretly afraid of crows. Please don't tell Corvin."),
    (82, "dusk", 2, 3, "striker", "shade", "Vesper", "hooded-figure", "hooded-assassin", "shadow shadow shadow shadow", "Nobody sees her twice. Hardly anybody manages once."),
    (93, "dusk", 3, 3, "mage", "shade", "Morwen Unsworn", "warlock-hood", "", "grave star venom grave", "Has broken every oath but one, and is saving it."),
    (87, "dusk", 1, 4, "striker", "hammer", "Silent Harrow", "executioner-hood", "", "blade grave blade grave", "Retired. Keeps the garden very, very tidy."),
    (84, "dusk", 3, 4, "healer", "shade", "Countess Mirelle", "female-vampire", "", "grave light grave light", "Invites you to dinner, and means exactly what she says."),
    (89, "dusk", 3, 5, "mage", "shade", "The Pale Ferryman", "grim-reaper", "", "grave grave tide grave", "Takes everybody across in the end. Patient with luggage."),
    # The Lamplighter can't trade what he has learned with another hero ("card_transform_filtrate" in rules.py).
    (121, "elder", 1, 4, "fighter", "light", "The Lamplighter", "angel-outfit", "", "light blade light flame", "Climbed up to mend the Lantern and came down with its heart. Still has the ladder."),
]

# Elders: cards of race 4.
ELDERS = [
    (301, "elder", 1, 4, "guard", "hammer", "Old Mountain", "rock-golem", "", "stone stone stone stone", "Sat down for a moment when the world was young."),
    (302, "elder", 2, 4, "striker", "bolt", "Saelith Stormwing", "wyvern", "", "storm storm storm storm", "Every thunder is her, turning over in her sleep."),
    (303, "elder", 3, 4, "healer", "water", "Mother Deep", "giant-squid", "", "tide tide tide light", "Remembers every ship by name. Returns some of them."),
    (304, "elder", 1, 5, "fighter", "fire", "Vharos First Flame", "dragon-head", "", "flame blade flame flame", "Lit the Lantern with a sneeze. Tells it differently."),
    (305, "elder", 3, 5, "mage", "magic", "Ysmir Longwinter", "spiked-dragon-head", "", "frost frost frost frost", "The first snow fell from her wings. So did all the others."),
]

# Guests: cards of race 5.
GUESTS = [
    (401, "guest", 1, 3, "guard", "water", "Sir Carrot", "snowman", "", "frost shield frost frost", "Brave, loyal, and not available in July."),
    (402, "guest", 2, 3, "striker", "claw", "Moon Rabbit", "rabbit-head", "", "star revel shadow star", "Bakes moon cakes up there. Explains the holes."),
    (403, "guest", 3, 4, "mage", "fire", "Pumpkin Pete", "pumpkin-mask", "", "flame revel grave revel", "All smile. There is nothing else in there."),
    (404, "guest", 1, 4, "fighter", "fire", "Firecracker Oni", "oni", "", "revel blade flame revel", "Hates noise. Was invited to the wrong party."),
    (405, "guest", 3, 5, "healer", "light", "The May Queen", "fairy", "", "light revel light light", "Winter ends when she says so. She is rarely on time."),
]


def card_id(race, quality, kind, number):
    """Six digits: race, quality, type, and the number of the hero."""
    return race * 100000 + quality * 10000 + kind * 1000 + number
