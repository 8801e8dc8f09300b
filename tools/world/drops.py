"""What defeated monsters drop: by kind of battle and level ("battle_drops.xml"), and by stage ("drops.xml")."""

import gear
import heroes
import items
import monsters
import rules

NORMAL, ELITE, EVENT, TOWER = range(4)
CARD, ITEM, GOLD, EQUIP = range(4)  # kinds in "drops.xml"
LATER = 40  # in battles above this level, about half of the skill materials are for higher skill levels
# Chances of the four skill materials of each type, in per cent, and of the four for higher skill levels.
MATERIALS = {NORMAL: ((4, 2.5, 1, 0), (3, 1.5, 0, 0)), ELITE: ((2, 3, 3, 2.5), (2.5, 2, 2.5, 0)), TOWER: ((2.5, 1, 2, 2), (1, 0.5, 1, 2))}

RELIC_OF = {931501: 211, 932502: 212, 941503: 213, 943504: 214, 942505: 215, 951506: 216}
GLOW, BRIGHT, OLD, STAR, SUN = (card for card, *_ in monsters.WISPS)
HENS = [card for card, *_ in monsters.HENS]
ON_STAGES = {GLOW, BRIGHT, OLD, STAR, *HENS[:2]}  # the wisps and hens that stages drop; events and draws give all kinds

lists = {}  # rows of a drop list -> its id


def listed(*rows):
    """The id of a list that drops one of these rows (kind, id, count, chance in per cent) or nothing; 0 if no row has
    a chance."""
    rows = tuple(row for row in rows if row[3] > 0)
    return lists.setdefault(rows, len(lists) + 1) if rows else 0


def evenly(kind, things, chance, count=1):
    things = tuple(things)
    return [(kind, thing, count, chance / len(things)) for thing in things]


def fragments_of(people, *qualities):
    return [heroes.card_id(1, first, kind, number) for number, home, kind, first, *_ in heroes.HEROES if home == people and first in qualities]


def materials(land, fine):
    """The gear materials of a land: plain (0) or fine (1) ones. The Long Night ("gloom") has all kinds."""
    return [items.MATERIALS[one][fine] for one in items.LANDS[land][1] or items.MATERIALS]


def normal(land, chapter, leader, is_last):
    """The drop lists of a leader on a normal stage. Later chapters have better wisps."""
    later = chapter / 5
    food = listed((CARD, GLOW, 1, 45 - 35 * later), (CARD, BRIGHT, 1, 10 + 40 * later), (CARD, OLD, 1, 12 * later * later),
                  (CARD, HENS[0], 1, 2), (CARD, HENS[1], 1, 1))
    stones = listed((ITEM, rules.EVOLVE_STONES[1], 1, 16 - 8 * later), (ITEM, rules.EVOLVE_STONES[2], 1, 6 + 10 * later))
    around = listed(*evenly(ITEM, materials(land, 0), 50, 2), *evenly(ITEM, items.SCRAPS, 15))
    people = land if land != "gloom" else "hearth"
    friends = listed(*evenly(ITEM, fragments_of(people, 1, 2), 30 if is_last else 18))
    own = (CARD, leader, 1, 4) if leader < 900000 else (ITEM, RELIC_OF[leader], 1, 6)  # bosses can't join a player, so they drop relics
    return [food, stones, around, friends, listed(own)]


def elite(land, chapter, leader, number):
    """The drop lists of an elite stage's leader. The hero fragments are blue, in a land's last two fields purple, and in
    the Long Night orange."""
    later = chapter / 5
    rare = fragments_of(land, 4) if number >= 4 else fragments_of(land, 3)
    if land == "gloom":
        rare = [heroes.card_id(1, first, kind, hero) for hero, _, kind, first, *_ in heroes.HEROES if first == 5]
    return [listed((CARD, BRIGHT, 1, 45 - 25 * later), (CARD, OLD, 1, 12 + 20 * later), (CARD, STAR, 1, 6 * later)),
            listed((ITEM, rules.EVOLVE_STONES[3], 1, 30), (ITEM, rules.EVOLVE_STONES[4], 1, 4 + 14 * later)),
            listed(*evenly(ITEM, rare, 35)),
            listed(*evenly(ITEM, materials(land, 0), 60, 2)),
            listed(*evenly(ITEM, materials(land, 1), 36),
                   *evenly(ITEM, items.SCRAPS, 28), (ITEM, items.INKS[3], 1, 14), (ITEM, items.INKS[4], 1, 3 + 5 * later)),
            listed((ITEM, RELIC_OF[leader], 1, 6))]


def tower(floor):
    """The drop lists of a floor's leader. Every tenth floor gives more."""
    high, is_tenth = floor / 100, floor % 10 == 0
    elders = [heroes.card_id(race, first, kind, number) for race, group in ((1, heroes.HEROES), (4, heroes.ELDERS))
              for number, people, kind, first, *_ in group if people == "elder"]
    return [listed((ITEM, rules.EVOLVE_STONES[4], 1, 8 + 12 * high), (ITEM, rules.EVOLVE_STONES[5], 1, 12 * high)),
            listed(*evenly(ITEM, elders, 100 if is_tenth else 8, 2 if is_tenth else 1)),
            listed(*evenly(ITEM, items.SCRAPS, 12)),
            listed((ITEM, items.INKS[3], 1, 8 - 8 * high), (ITEM, items.INKS[4], 1, 8 * high), (ITEM, items.INKS[5], 1, 6 * high), (ITEM, items.INKS[6], 1, 12 if floor > 80 else 0))]


def event(name, level):
    """The drop lists of an event's leader. `level`: 0 easy, 1 hard, 2 wild."""
    if name == "The Henhouse":
        return [listed(*((CARD, hen, 1, chance) for hen, chance in zip(HENS, ((70, 20, 10, 0, 0), (30, 40, 20, 10, 0), (0, 30, 40, 25, 5))[level])))]
    if name == "Wisp Meadow":
        return [listed(*((CARD, wisp, 1, chance) for wisp, chance in zip((GLOW, BRIGHT, OLD, STAR, SUN), ((40, 50, 10, 0, 0), (0, 60, 35, 5, 0), (0, 0, 75, 22, 3))[level])))]
    if name == "Stone Quarry":
        return [listed(*evenly(ITEM, [rules.EVOLVE_STONES[one] for one in ((1, 2), (2, 3), (3, 4))[level]], 90))]
    if name == "The Book Hunt":
        return [listed(*evenly(ITEM, rules.TRAIN_BOOKS.values(), 90, 1 + level))]
    if name == "Plans in the Wind":
        return [listed(*evenly(ITEM, items.SCRAPS, 80, 1 + level)), listed((ITEM, items.INKS[3 + level], 1, 20))]
    guests = [heroes.card_id(5, first, kind, number) for number, _, kind, first, *_ in heroes.GUESTS]
    return [listed((ITEM, rules.FIRECRACKER, 1, 50 + 15 * level)), listed(*evenly(ITEM, guests, 100, 2 ** (1 + level)))]


def pairs(*lots):
    return ",".join(f"({thing},{int(100 * chance)})" for thing, chance in lots)


def by_level(world):
    """Writes the chances of gold, skill materials, gear, cards and swords, by kind of battle and level."""
    rows = []
    # `gold`: a factor of the gold that a monster drops, which grows with the level. Three stars double what the player gets.
    for kind, gold in ((NORMAL, 2.4), (ELITE, 3), (EVENT, 4.8), (TOWER, 1.8)):
        for last in range(5, rules.HIGHEST_LEVEL + 1, 5):
            chances = MATERIALS.get(kind, ((), ()))
            chances = [chance / 2 for chance in chances[0]] + list(chances[1]) if last > LATER else chances[0]
            for boss in (0, 1):
                found = [(first + place, chance * (1 + boss)) for first in rules.SKILL_MATERIALS.values()
                         for place, chance in enumerate(chances) if chance]
                quality = {NORMAL: 1 + (last > 15), ELITE: 3, EVENT: 0, TOWER: 2}[kind]
                worn = [(gear.piece_id(family, quality), (.8 if kind == NORMAL else .5) * (1 + boss)) for family in range(len(gear.FAMILIES))] if quality and boss else []
                if boss and kind in (NORMAL, ELITE):
                    worn.append((201 if kind == NORMAL else 202, 2))
                rows.append({"field_type": kind, "field_level": last, "boss": boss, "item": pairs(*found), "equip": pairs(*worn),
                             "card_rate": 0 if boss or kind == TOWER else 1500 if kind == EVENT else 100, "gold_rate": 10000 if boss else 4000, "gold_count": round(gold * (5 if boss else 1) * (5 + last)),
                             "sward_rate": 300 if boss and kind == NORMAL else 0, "sward_count": 1})
    world.write_rows("battle_drops.xml", "drop", rows)


def write(world):
    by_level(world)
    world.write_rows("drops.xml", "drop", [
        {"drop_id": number, "drop_type": kind, "drop_item": thing, "drop_num": count, "drop_rate": int(100 * chance)}
        for rows, number in lists.items() for kind, thing, count, chance in rows])
