"""Computes the attributes of all cards from their quality, type and role."""

import drops
import heroes
import monsters
import rules
import skills

# What a card gains with each level at quality 1. A part of it comes from strength, agility and wisdom; the card's own
# growth adds the rest, so that cards of the same quality and role are equally strong, whatever their type.
PER_LEVEL = {"life": 160, "attack": 20, "defend": 10, "magic_attack": 20, "magic_defend": 10}

# Role: factors on life, attack, defence, magic attack and magic defence; a bonus
# on speed (`advance`); the text on its use.
ROLES = {
    "guard": ((1.25, .8, 1.25, .8, 1.1), -10, "Belongs in the front row, where the blows land."),
    "fighter": ((1.05, 1, 1.05, .9, 1), 0, "Hits well and stands firm, anywhere in the team."),
    "striker": ((.9, 1.15, .85, .9, .9), 15, "Strikes early and hard. Stays behind a guard."),
    "archer": ((.85, 1.2, .85, .9, .95), 10, "Picks targets from the back row."),
    "mage": ((.85, .9, .8, 1.25, 1.15), 0, "Strong spells, thin coat. Back row."),
    "healer": ((.95, .85, .9, 1.15, 1.25), 5, "Keeps the others standing, and needs protection."),
}

# Growth of strength, agility and wisdom for each type, at quality 1.
ATTRIBUTES = {1: (2.0, 1.2, 0.9), 2: (1.2, 2.0, 0.9), 3: (0.9, 1.2, 2.0)}

COMPOSE = {1: 10, 2: 20, 3: 40, 4: 80, 5: 160}
RARE_COMPOSE = {3: 60, 4: 120, 5: 240}
QUALITY_NAMES = {1: "white", 2: "green", 3: "blue", 4: "purple", 5: "orange"}
RECOMMENDED = {48, 53, 57, 74, 121, 304, 305}
# Base values are worth this many levels of growth, so that a card grows evenly from its first level on.
HEAD_START = 10


def growth_numbers(quality, kind, role, strength=1.0):
    """The attributes in card.xml that make up a card's strength."""
    step = rules.quality_strength(quality) * strength
    least = 1 if strength == 1 else 0  # heroes: at least 1, since the client shows whole numbers
    grown = [max(least, round(value * step, 2)) for value in ATTRIBUTES[kind]]
    power, agile, wisdom = grown
    from_attributes = {
        "life": power * rules.RATIOS["power_to_life"],
        "attack": grown[kind - 1] * rules.RATIOS["power_to_attack"],
        "defend": agile * rules.RATIOS["agile_to_defend"],
        "magic_attack": wisdom * rules.RATIOS["wisdom_to_magic_attack"],
        "magic_defend": wisdom * rules.RATIOS["wisdom_to_magic_defend"],
    }
    row = {}
    for name, growth in zip(("strength", "agile", "wisdom"), grown):
        row[name] = round(growth * HEAD_START)
        row[name + "_growth"] = growth
    for (name, per_level), factor in zip(PER_LEVEL.items(), ROLES[role][0]):
        whole = per_level * step * factor
        growth = max(0, round(whole - from_attributes[name]))
        row[name] = max(0, round(whole * HEAD_START - from_attributes[name] * HEAD_START))
        row[name + "_growth"] = growth
    for star, gain in rules.STAR_GAIN.items():
        for name, growth in zip(("strength", "agile", "wisdom"), grown):
            row[f"star_{star}_{name}"] = round(growth * gain, 3)
    row["advance"] = 100 + 5 * quality + ROLES[role][1]
    return row


def pictures(picture, people):
    row = {name: f"card_{name}_{picture}.png" for name in ("icon", "image", "thin")}
    row.update({name + "_bg": f"card_{name}_bg_{people}.png" for name in ("icon", "image", "thin")})
    return row


def card(card_id, name, quality, kind, role, attack, schools, tale, source, picture, people, *, strength=1.0,
         experience=0, gold=0, recommend=0, use=""):
    row = {"id": card_id, "name": name, "quality": quality, "type": kind, "desc": tale, "comefrom": source,
           "useDes": use or ROLES[role][2], "leader": quality, "extra_exp": experience, "extra_gold": gold,
           "recommend": recommend, "hot": recommend, "sell": gold, "normal_attack_id": skills.NORMAL_ATTACKS[attack][0]}
    row["skills"] = ",".join(str(skills.skill_id(school, place)) for place, school in enumerate(schools.split(), 1))
    row.update(growth_numbers(quality, kind, role, strength))
    row.update(pictures(picture, people))
    return row


def art(picture, silhouette, people, quality, name):
    return {"id": picture, "silhouette": silhouette, "hue": heroes.PEOPLES[people][0], "quality": quality, "name": name}


def all_cards():
    """The rows of card.xml, the pictures, and for each hero his lowest card id and how many fragments make that card.
    make.py fills in the heroes' `comefrom`."""
    rows, pictures_, compose = [], [], []
    for race, group in ((1, heroes.HEROES), (4, heroes.ELDERS), (5, heroes.GUESTS)):
        for number, people, kind, first, role, attack, name, silhouette, grown_up, schools, tale in group:
            rare = race != 1 or people == "elder"
            compose.append((heroes.card_id(race, first, kind, number), (RARE_COMPOSE if rare else COMPOSE)[first]))
            picture = f"h{number:03}"
            pictures_.append(art(picture, silhouette, people, first, name))
            if grown_up:
                pictures_.append(art(picture + "b", grown_up, people, max(first, 4), name))
            for quality in range(first, 6):
                shown = picture + ("b" if grown_up and quality >= 4 else "")
                rows.append(card(heroes.card_id(race, quality, kind, number), name, quality, kind, role, attack, schools,
                                 tale, "", shown, people, recommend=int(number in RECOMMENDED)))
    for card_id, role, attack, name, silhouette, schools, tale in monsters.MONSTERS:
        quality, kind, picture = card_id // 10000 % 10, card_id // 1000 % 10, f"m{card_id % 1000:03}"
        pictures_.append(art(picture, silhouette, "gloom", quality, name))
        rows.append(card(card_id, name, quality, kind, role, attack, schools, tale, "Stages" if card_id < 900000 else "It never joins a player", picture,
                         "gloom", strength=.9 if card_id < 900000 else 1.1))
    wild = {**dict.fromkeys(drops.ON_STAGES, ", stages"), drops.STAR: ", elite stages"}
    for kind_of_food, people in ((monsters.WISPS, "star"), (monsters.HENS, "hearth")):
        for card_id, name, silhouette, worth, tale in kind_of_food:
            quality, kind, picture = card_id // 10000 % 10, card_id // 1000 % 10, f"m{card_id % 1000:03}"
            pictures_.append(art(picture, silhouette, people, quality, name))
            wisp = kind_of_food is monsters.WISPS
            rows.append(card(card_id, name, quality, kind, "fighter", "light" if wisp else "claw",
                             "light light light light" if wisp else "wild wild shield wild", tale,
                             f"Friend draws{wild.get(card_id, '')} and {'Wisp Meadow' if wisp else 'the Henhouse'}", picture, people, strength=.3, experience=worth if wisp else 0,
                             gold=0 if wisp else worth, use="Hides behind everybody." if wisp else "Lays an egg."))
    return rows, pictures_, compose
