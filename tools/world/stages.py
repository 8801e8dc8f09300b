"""The stages of the six chapters, of events and of the tower, and the dialogues of story and tutorial."""

import json
import pathlib

import drops
import heroes
import monsters
import rules

MONSTERS = {card: card // 10000 % 10 for card, *_ in monsters.MONSTERS if card < 900000}
BOSSES = [card for card, *_ in monsters.MONSTERS if card > 900000]
TOWER_MAP, TOWER_FIELD, FLOORS = 201, 6, 100
EVENT_MAP, EVENT_FIELD = 301, 41
NORMAL, ELITE, EVENT, TOWER = drops.NORMAL, drops.ELITE, drops.EVENT, drops.TOWER
STAGES = 180  # normal stages in all chapters
WAVE_CALLS = {1: (903,), 2: (901, 903), 3: (901, 902, 903)}  # by number of waves: the animations that announce them

# Map id, land (key of its pictures), name, monsters, names of the six fields. The stages of a field are named after it.
# The chapter's boss leads the enemies of the last normal stage and of all elite stages.
CHAPTERS = [
    (101, "wild", "The Greenwood", (211028, 212029, 211011, 212012, 213013, 213024),
     ("Acorn Gate", "Crooked Path", "Mushroom Market", "Wolf Hollow", "The Hedge Maze", "Thorn Throne")),
    (102, "hearth", "Embers and Ashes", (221016, 221017, 222018, 212015, 213013, 211014),
     ("Toll Bridge", "Soot Lane", "The Cold Forge", "Webbed Cellars", "Smoke Market", "Szil's Parlour")),
    (103, "tide", "The Pearl Isles", (222020, 221021, 213024, 222051, 221017, 233025),
     ("Driftwood Beach", "Singing Cove", "The Stranded Ship", "Coral Steps", "Storm Light", "The Drowned Hall")),
    (104, "star", "The Road to Nimbel", (223019, 232023, 231022, 222051, 233025, 211014),
     ("Milestone Inn", "The Glass Fields", "Falling Star Farm", "The Broken Dome", "Library Without Doors", "House of Mirrors")),
    (105, "dusk", "The Hollow Court", (221021, 223019, 212082, 232023, 233027, 222053),
     ("Lantern Row", "The Quiet Garden", "Bone Orchard", "The Ballroom", "Candle Crypt", "Nest of Three")),
    (106, "gloom", "The Long Night", (231026, 231022, 233027, 233025, 232023, 222053),
     ("Last Campfire", "Road Without Stars", "The Whispering Wall", "Field of Cold Lamps", "Shadow Stairs", "The Cracked Lantern")),
]

# Fields where one card leads the enemies of every normal stage.
MASTERS = {"Wolf Hollow": 222053, "Field of Cold Lamps": 241061}

# Event fields: name, weekdays (0 is Sunday), first and last hour, land, picture of the stages, monsters.
EVENTS = [
    ("The Henhouse", (0, 2, 4, 6), (10, 22), "hearth", "hens", (211102, 211100, 211103)),
    ("Wisp Meadow", (0, 1, 3, 5), (10, 22), "star", "wisps", (213098, 213104, 213105)),
    ("Stone Quarry", (0, 1, 4), (0, 23), "elder", "quarry", (211014, 231022, 211028)),
    ("The Book Hunt", (0, 2, 5), (0, 23), "star", "books", (223019, 213013, 233027)),
    ("Plans in the Wind", (0, 3, 6), (0, 23), "dusk", "plans", (232023, 222018, 212012)),
    ("Festival Night", (5, 6, 0), (18, 23), "guest", "festival", (212015, 222018, 221016)),
]
EVENT_LEVELS, EVENT_ASKED = (18, 35, 55), (28, 90, 220)

HERO = {name: heroes.card_id(1, quality, kind, number)
        for number, _, kind, quality, _, _, name, *_ in heroes.HEROES + heroes.ELDERS if number < 300}

# (chapter, field, stage) -> the dialogues before and after the stage: lists of (speaker, text).
STORY = {
    (1, 1, 1): ([("Marten", "Tracks. Six boars, one goblin, and somebody who ate my lunch."),
                ("Ember Guard", "Then we have three reasons to follow them.")],
               [("Marten", "They weren't hunting. They were running. From what?")]),
    (1, 3, 5): ([("Prince Croak", "Welcome to the mushroom market! Closed today, on account of goblins.")],
               [("Prince Croak", "As a reward you may kiss me. No? Nobody ever does.")]),
    (1, 6, 5): ([("Mossbeard", "I knew him... as a seedling. The Gloom sat down in his shade... and never got up."),
                ("Ember Guard", "Can he be saved?"), ("Mossbeard", "Ask me... after.")],
               [("Mossbeard", "Look. A green leaf. That is... a yes."),
                ("Marten", "He mumbled something about Emberhold. That the fires there went cold.")]),
    (2, 1, 1): ([("Borun the Smith", "No toll, no bridge, no sense of humour. That troll is new here.")],
               [("Borun the Smith", "My forge has been cold for nine days. Iron is starting to forget me.")]),
    (2, 6, 5): ([("Sister Tallow", "Every candle in town hangs in her web. She says she is only keeping them safe.")],
               [("Kindle", "Warm again! Closer! Closer!"), ("Sister Tallow", "One thread runs down to the harbour, and into the sea.")]),
    (3, 1, 1): ([("Captain Rusk", "I'd sail you over for ten gold. Or for nothing, if you fish out my boot.")],
               [("Captain Rusk", "That's a boot. Not my boot. We sail anyway.")]),
    (3, 6, 5): ([("Oresa", "He begged the sea to hide his kingdom from the dark. The sea keeps its promises."),
                ("Thalor Reefking", "He is my brother. Be quick, and be kind.")],
               [("Thalor Reefking", "Now the tide may take him home. You have the friendship of the isles."),
                ("Oresa", "He held a splinter of glass. It shows the sky over Nimbel, and the sky has a hole.")]),
    (4, 1, 1): ([("Master Orrin", "Ah! You're late. Or early. What year did you say it was?")],
               [("Hoot the Page", "He was expecting you next spring. He made tea.")]),
    (4, 6, 5): ([("Vela Nightpost", "Don't look at her. Look at the floor. Now hit where the floor is screaming.")],
               [("Riddle", "What was one, and fell, and is now in every honest hand?"),
                ("Ember Guard", "The Lantern."), ("Riddle", "Hm. Most people say soup.")]),
    (5, 1, 1): ([("Corvin", "The Court has closed its doors. It opens them only for the dead, and for dancers.")],
               [("Rattles", "I am both! I can bring you in as my plus one.")]),
    (5, 6, 5): ([("Countess Mirelle", "My guests got out of hand. One of them has three heads and no manners.")],
               [("Countess Mirelle", "How refreshing. The Pale Ferryman waits below. He says this crossing is free."),
                ("The Pale Ferryman", "The Long Night sits in the broken Lantern. Bring a light.")]),
    (6, 1, 1): ([("The Lamplighter", "I went up to mend it once. I'll show you the ladder.")],
               [("The Lamplighter", "From here on, count your friends after every step.")]),
    (6, 6, 5): ([("The Lamplighter", "Nocthar! You broke it to see what was inside. Shall I tell you?"),
                ("Ember Guard", "We brought it back. All of it. One ember each.")],
               [("The Lamplighter", "It was never the glass. It was that somebody climbs up every evening."),
                ("Marten", "And who will climb up tomorrow?"), ("Ember Guard", "We'll take turns.")]),
}

# The tutorial's dialogues: key -> (speaker, text). Speaker: a card's name, or 1 the team's leader, 2 the leader
# before any evolution, 11 the hero chosen at the beginning.
TUTORIAL = {
    "4_6_1": (11, "You picked me? Good choice. What shall I call you?"),
    "4_3_1": ("The Lamplighter", "There you are. I am the Lamplighter. I climbed up to the Sun Lantern every evening."),
    "4_3_2": ("The Lamplighter", "You know how that ended. Hardly anybody knows how close it was."),
    "4_3_3": ("The Lamplighter", "Come. I'll show you the night when we almost won."),
    "4_4_1": ("The Lamplighter", "Here is our team. The Ember Guard belongs in front, where the blows land. Drag him there!"),
    "4_5_1": ("The Lamplighter", "Almost. But almost doesn't light a lantern."),
    "4_5_2": ("The Lamplighter", "But every ember still glows, and I kept a list of their keepers."),
    "4_5_3": ("The Lamplighter", "Find them. Not all of them look like heroes. Be polite to the frog."),
    "4_5_4": ("The Lamplighter", "None of them can carry the light back alone."),
    "4_5_5": ("The Lamplighter", "They only need somebody to lead them."),
    "4_5_6": ("The Lamplighter", "I was thinking of you. But first, choose who goes with you."),
    "4_30_1": ("The Lamplighter", "Look closely: the Gloom has weak spots."),
    "4_30_2": ("The Lamplighter", "The great skills wait a few rounds. Then they turn a battle."),
    "4_30_3": ("The Lamplighter", "Now it is your turn."),
    "4_7_1": (1, "Before we go, let's practise. That wisp offers me its light: feed it to me, and I grow!"),
    "4_7_2": (1, "This is where heroes grow. See the empty place? Choose what I eat. No raisins, please."),
    "4_10_1": (1, "I feel strong! Now let's practise a battle."),
    "4_20_1": (1, "With stones of change I can evolve. Let's practise: new colour, new strength, same charming me."),
    "4_12_1": (1, "New heroes come when you draw their cards. Let's practise first. Your first real draw is free!"),
    "4_13_1": (1, "Finish a task, and you get a reward. Let's practise how to take it."),
    "4_21_1": (1, "This chest is only for practice. Go on, it doesn't bite. I think."),
    "4_14_1": (1, "From here on it counts, and everybody starts small. The map is open: where shall we go first?"),
    "6_1_3": (1, "That was practice, so nobody new has come. Collect real fragments, and a real hero joins us."),
    "5_23_1": (1, "The album remembers every hero you have met."),
    "5_23_2": (1, "Each new one makes all heroes of its type a little stronger."),
    "5_22_0": (1, "Friends can ask each other for things they need."),
    "5_22_2": (1, "Choose what you need most, then ask."),
    "5_22_3": (1, "Your friends need things too. Giving costs you nothing."),
    "5_22_4": (1, "Now look who is there. The more friends you have, the sooner a wish comes true."),
    "6_23_0": (1, "From now on you lead a second team. It fights for you in the arena and in the camp war."),
    "6_23_3": (1, "Choose its heroes and arm them. I'll pretend not to be jealous."),
    "4_15_2": (2, "There is more to us than strength. Let's practise a skill."),
    "4_16_2": (2, "Gear at last! No more fighting with a spoon."),
    "4_16_3": (2, "Each of us can wear up to six pieces. Let's practise with some old ones."),
    "4_16_4": (2, "Feed old pieces to a good one, and it gets better still."),
}


def field_id(chapter, place):
    """The id of a chapter's field. Fields are numbered through all chapters."""
    return 6 * (chapter - 1) + place


def battle_id(map_id, field, n):
    return map_id * 100000 + field * 100 + n


def experience(power, level):
    """The player experience for a battle that costs this power, against enemies of this level."""
    return round(power * (10 + level))


# Battle id -> how strong its enemies have to be, in thousandths of their usual strength, so that three green heroes of the same
# level win every second time. It depends on skills and line-ups, so weigh_stages.cpp measures it.
WEIGHTS_FILE = pathlib.Path(__file__).with_name("weights.json")
WEIGHTS = json.loads(WEIGHTS_FILE.read_text()) if WEIGHTS_FILE.exists() else {}


def difficulty(battle_id, level, asked):
    """The strength of a battle's enemies, in thousandths of the usual, if a team of strength `asked` shall win every
    second time. Three green heroes have the strength 10 + their level."""
    return round(WEIGHTS.get(str(battle_id), 400) * asked / (10 + level))


# The team strength that normal stages need: (number of the stage, strength). Between these stages
# the strength rises by the same factor from each stage to the next.
WAY = ((0, 4), (5, 8), (14, 17), (28, 32), (48, 47), (83, 82), (STAGES - 1, 300))


def asked_at(step):
    (first, low), (last, high) = next((one, other) for one, other in zip(WAY, WAY[1:]) if step <= other[0])
    return low * (high / low) ** ((step - first) / (last - first))


# Factors on the strength that `asked_at` returns, one for each land, since players' usual teams do better or worse
# against its monsters than green heroes do. `balance campaign` measures how much.
LANDS = (1.09, 1.01, .87, .82, 1.05, .85)


def level_at(step):
    return 1 + round(98 * (step / (STAGES - 1)) ** 1.4)


def enemies(group, level, waves, seed, leader, star, drop_ids):
    """The waves of a battle. The last one has a leader, at position 8."""
    result = []
    for wave in range(waves):
        count = min(4, 2 + wave + seed % 2 + level // 25)
        places = (1, 3, 4, 6)[:count]  # with 8, the leader's, these are the positions that players' teams use
        cards = [(place, group[(seed + wave + n) % len(group)], level, 0, 1, ()) for n, place in enumerate(places)]
        if wave == waves - 1:
            cards.append((8, leader, min(level + 2, rules.HIGHEST_LEVEL), 1, star, drop_ids))
        result.append(cards)
    return result


def battle(battle_id, name, kind, *, level, asked, need_level, power, limit, before, place, boss_place, waves, icon=""):
    return {"id": battle_id, "name": name, "iconName": icon or f"ground_{place}.png", "need_power": power,
            "give_exp": experience(power, level), "need_level": need_level, "challengeLimit": limit, "battle_type": kind,
            "difficult": difficulty(battle_id, level, asked), "prev_battles": before, "ground_repeat": f"ground_{place}.png",
            "ground_boss": f"ground_boss_{place}.png" if boss_place else "",
            "announcer_ani_ids": rules.ints(WAVE_CALLS[len(waves)])}, waves


def field(field_id, name, battles, *, begin=0, end=23, days=range(7), awards=(20, 30)):
    return {"id": field_id, "name": name, "beginTime": begin, "endTime": end, "date": rules.ints(days), "need_level": 0,
            "type_0_award": awards[0], "type_1_award": awards[1]}, battles


def chapter(number, before):
    map_id, place, name, group, names = CHAPTERS[number]
    fields = []
    for place_in_map, field_name in enumerate(names):
        field_number = field_id(number + 1, place_in_map + 1)
        first = battle_id(map_id, field_number, 0)
        battles = []
        for n in range(5):
            step = (number * 6 + place_in_map) * 5 + n
            level, last = level_at(step), n == 4
            leader = BOSSES[number] if last and place_in_map == 5 else MASTERS.get(field_name) or group[(n + place_in_map + 1) % len(group)]
            waves = enemies(group, level, 1 + (n > 0) + last, step, leader, 1 + (number > 1) + (number > 3), drops.normal(place, number, leader, last))
            battles.append(battle(first + n + 1, f"{field_name} {'I II III IV V'.split()[n]}", NORMAL, level=level, asked=LANDS[number] * asked_at(step), need_level=0,
                                  power=5 + number // 2, limit=10, before=before, place=place, boss_place=last, waves=waves))
            before = first + n + 1
        for n in range(3):  # as hard as the 8th, 16th and 24th normal stage after this field, or the last stage
            later = min(STAGES - 1, (number * 6 + place_in_map) * 5 + 4 + 8 * (n + 1))
            level = level_at(later)
            waves = enemies(group, level, 3, n + place_in_map, BOSSES[number], 1 + n, drops.elite(place, number, BOSSES[number], place_in_map))
            battles.append(battle(first + n + 11, f"{field_name}: {('Dusk', 'Midnight', 'Witching Hour')[n]}", ELITE, level=level, asked=LANDS[number] * asked_at(later), need_level=0,
                                  power=10 + number, limit=3, before=before if n == 0 else first + n + 10, place=place, boss_place=True, waves=waves))
        fields.append(field(field_number, field_name, battles))
    return ({"id": map_id, "ccbiName": f"map_{place}.xml", "name": name, "map_type": 0}, fields), before


def event_map():
    fields = []
    for number, (name, days, (begin, end), place, icon, group) in enumerate(EVENTS, EVENT_FIELD):
        first = battle_id(EVENT_MAP, number, 0)
        battles = [battle(first + n + 1, f"{name}: {('Easy', 'Hard', 'Wild')[n]}", EVENT, level=level, asked=EVENT_ASKED[n], need_level=level, power=12, limit=2, before=0,
                          place=place, boss_place=False, waves=enemies(group, level, 2, n, group[-1], n + 1, drops.event(name, n)), icon=f"stage_{icon}_{n + 2}.png")
                   for n, level in enumerate(EVENT_LEVELS)]
        fields.append(field(number, name, battles, begin=begin, end=end, days=days))
    return {"id": EVENT_MAP, "ccbiName": "map_guest.xml", "name": "Festival Grounds", "map_type": 1}, fields


def tower():
    first = battle_id(TOWER_MAP, TOWER_FIELD, 0)
    battles = []
    for floor in range(1, FLOORS + 1):
        level = 20 + floor
        group = CHAPTERS[(floor - 1) // 17][3]
        leader = BOSSES[6 + floor // 10 % 2] if floor % 10 == 0 else group[floor % len(group)]
        battles.append(battle(first + floor - 1, f"Floor {floor}", TOWER, level=level, asked=50 * 9 ** (floor / FLOORS), need_level=28, power=0, limit=0,
                              before=first + floor - 2 if floor > 1 else 0, place="star", boss_place=floor % 10 == 0,
                              waves=enemies(group, level, 1, floor, leader, 1 + floor % 3, drops.tower(floor))))
        battles[-1][0]["give_exp"] = experience(2, level)  # as for a battle that costs 2 power, though floors cost none
    return {"id": TOWER_MAP, "ccbiName": "tower.xml", "name": "The Endless Stair", "map_type": 2}, [field(TOWER_FIELD, "The Stair", battles)]


def write(world):
    maps, before = [], 0
    for number in range(len(CHAPTERS)):
        one, before = chapter(number, before)
        maps.append(one)
    maps += [tower(), event_map()]
    element, lines = world.element, []
    for attributes, fields in maps:
        lines += element("map", attributes, [element("field", of_field, [element("battle", of_battle, [element("wave", {}, [
            element("card", {"position": place, "id": card, "level": level, "boss": boss, "star": star, "drop_id": rules.ints(drop_ids) or 0})
            for place, card, level, boss, star, drop_ids in wave]) for wave in waves]) for of_battle, waves in battles]) for of_field, battles in fields])
    world.write("battle.xml", lines)
    lines = []
    for (number, place, n), parts in STORY.items():
        stage = battle_id(CHAPTERS[number - 1][0], field_id(number, place), n)
        lines += [{"location": location, "key": f"{stage}_{location}_{line}", "battle_id": stage, "configid": HERO[speaker], "value": text}
                  for location, said in enumerate(parts, 1) for line, (speaker, text) in enumerate(said, 1)]
    world.write_rows("text_story.xml", "line", lines)
    world.write_rows("tutorial.xml", "page", [{"key": key, "configid": HERO.get(speaker, speaker), "value": text}
                                              for key, (speaker, text) in TUTORIAL.items()])
    places = {field_id(number, place): ground for number, (_, ground, *_) in enumerate(CHAPTERS, 1) for place in range(1, 7)}
    places.update({EVENT_FIELD + number: ground for number, (_, _, _, ground, *_) in enumerate(EVENTS)})
    world.write_rows("battle_scene_effect.xml", "ground", [
        ({"battle_field_id": number}, [("element", {"element_name": f"field_{ground}.plist", "pos_x": 320, "pos_y": 568})])
        for number, ground in places.items()])
