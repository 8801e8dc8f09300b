#!/usr/bin/env python3
"""Writes the sample world into assets/config, and the tables of its pictures into assets/art.

Run it after a change to one of the tables beside it: tools/world/make.py
To see the effects of a change, run fortnight.cpp, which simulates players' first two weeks, and balance.cpp, which
measures whether fights are still fair.
"""

import json
import pathlib
import sys
from xml.sax.saxutils import quoteattr

import cards
import drops
import effects
import events
import gear
import heroes
import items
import players
import rules
import skills
import sources
import stages
import texts


ASSETS = pathlib.Path(__file__).resolve().parents[2] / "assets"
ORIGIN = "Written by tools/world/make.py. Change the tables beside it and run it again."
COLUMNS = ("white", "green", "blue", "purple")


def element(name, attributes, children=()):
    text = " ".join([name] + [f"{key}={quoteattr(str(value))}" for key, value in attributes.items()])
    if not children:
        return [f"<{text}/>"]
    return [f"<{text}>"] + ["  " + line for child in children for line in child] + [f"</{name}>"]


def write(name, lines, root="rows", attributes=""):
    path = ASSETS / "config" / name
    path.parent.mkdir(parents=True, exist_ok=True)
    path.write_text("\n".join([f"<!-- {ORIGIN} -->", f"<{root}{attributes}>"] + lines + [f"</{root}>", ""]))


def write_rows(name, row_name, rows, attributes=""):
    """Writes a table. A row is a dict of attributes, or a pair of a dict and a list of children (name, attributes)."""
    lines = []
    for row in rows:
        own, children = row if isinstance(row, tuple) else (row, ())
        lines += element(row_name, own, [element(*child) for child in children])
    write(name, lines, attributes=attributes)


sections = {}


def write_section(name, title, row_name, rows):
    """Adds a section to a file that several tables write to."""
    lines = sections.setdefault(name, [])
    lines += [f"<!-- {title} -->"] + [line for row in rows for line in element(row_name, row)]
    write(name, lines)


def write_art(name, table):
    path = ASSETS / "art" / name
    path.parent.mkdir(parents=True, exist_ok=True)
    lines = ",\n".join("  " + json.dumps(row, ensure_ascii=False) for row in table)
    path.write_text(f"[\n{lines}\n]\n")


def write_global():
    lines = []
    for title, rows in rules.GLOBAL:
        lines.append(f"<!-- {title} -->")
        for key, value, kind in rows:
            lines += element("row", {"key": key, "value": value, "type": kind})
    write("global.xml", lines)


def write_texts():
    lines = []
    for title, rows in texts.TEXTS:
        lines.append(f"<!-- {title} -->")
        for key, text in rows.items():
            lines += element("text", {"key": key, "value": text})
    write("chs.xml", lines)


def write_levels():
    levels = range(1, rules.HIGHEST_LEVEL + 1)
    write_rows("card_upgrade.xml", "level",
               [{"lv": level, "base_up_exp": rules.up_experience(level), "max_defend_scale": round(.5 + level / 600, 3),
                 "max_magicattack_scale": round(1 + level / 120, 3), "max_magicdefend_scale": round(.5 + level / 600, 3)}
                for level in levels], f' max_lv="{rules.HIGHEST_LEVEL}"')
    needed = {level: [rules.skill_card_level(level, quality) for quality in range(1, 5)] for level in range(1, 31)}
    write_rows("CardLevel2SkillLeve.xml", "level",
               [{"skilllevel": level, **dict(zip(COLUMNS, row))} for level, row in needed.items()])
    write_rows("EquipLevel2SkillLeve.xml", "level",
               [{"skilllevel": level, **{column: max(1, 2 * level - 2) for column in COLUMNS}} for level in range(1, 31)])
    write_rows("SkillMaxLevel.xml", "level",
               [{"cardlevel": level, **{column: max([1] + [skill for skill, row in needed.items() if row[place] <= level])
                                        for place, column in enumerate(COLUMNS)}} for level in levels])
    write_rows("skill_tutorial_config.xml", "tip",
               [{"player_lower_limit": 8, "player_upper_limit": 20, "card_trigger_level": 12}])
    # Training can be raised up to the hero's level, so this table has a row for each level.
    write_rows("train.xml", "level", [
        {"level": level, **{"add_" + name: round(.005 * level, 3) for name in rules.TRAIN_BOOKS},
         **{f"need_{name}_book": 1 + level // 15 for name in rules.TRAIN_BOOKS}, "normal_rate": 100 - level // 2,
         "normal_need_gold": 200 * level, "special_rate": min(100, 125 - level // 2),
         "special_need_token": 5 + level // 4} for level in levels])


def write_cards():
    rows, pictures, compose = cards.all_cards()
    write_rows("CardCompose.xml", "card", [{"id": card, "composeNum": count} for card, count in compose])
    fragments = {1: (1, 2), 2: (2, 4), 3: (5, 8), 4: (12, 18), 5: (30, 40), 6: (60, 80)}
    write_rows("CardDecompose.xml", "card",
               [{"quality": quality, "star": star, "min": least * star, "max": most * star}
                for quality, (least, most) in fragments.items() for star in range(1, rules.STARS + 1)])
    write_art("cards.json", pictures)
    write_art("card_backgrounds.json", [{"id": people, "hue": hue, "name": home}
                                        for people, (hue, home) in heroes.PEOPLES.items()])
    # The item of a card's fragment has the same id as the card.
    write_section("item.xml", "card fragments", "item", [{"type": 2, "id": card} for card, _ in compose])
    return rows


def skill_rows():
    levels = range(1, 31)

    def at(numbers, level):
        return round(numbers[0] + numbers[1] * (level - 1))

    def buff(name, entry):
        key, rounds, first, more, chance = entry
        return element(name, {"id": skills.BUFFS[key][0]}, [
            element("level", {"level": level, "rounds": rounds, "param": round(first + more * (level - 1), 1), "trigger": chance,
                              "buff_param_mean": int(first > 0)}) for level in (levels if more else (1,))])

    def described(skill):
        """The skill's text with the chances of its debuffs filled in, which are the same at all levels."""
        text = skill.desc
        for place, (*_, chance) in enumerate(skill.debuffs, 1):
            text = text.replace(f"<debuff_{place}_trigger>", f"{chance}%")
        return text

    for school, row in skills.SKILLS.items():
        for quality, skill in enumerate(row, 1):
            skill_id = skills.skill_id(school, quality)
            attributes = {
                "id": skill_id, "name": skill.name, "icon": f"skill_{skill_id}.png", "desc": described(skill),
                "func": "Always on" if skill.start == 0 else "", "quality": quality,
                "type": 1 if skill.area else 2 if skill.shape else 4 if quality == 4 else 3, "start_at": skill.start,
                "target_type": skill.enemy if not (skill.area or skill.shape) else skills.NEAREST,
                "target_rand_count": skill.count, "self_target_type": skill.own, "self_target_rand_count": skill.own_count,
                "self_target_row": 0, "attack_seq": 1, "attack_type": skill.hits, "hurt_measure": 0,
                "param_mean": skill.param_mean}
            if skill.area:
                attributes["fixed_area"] = skill.area
            if skill.shape:
                attributes["shape"] = skill.shape
            children = [element("level", {"level": level, "attack": at(skill.attack, level), "param": at(skill.param, level),
                                          "frequence": skill.every}) for level in levels]
            children += [buff("self_buff", entry) for entry in skill.buffs]
            children += [buff("enemy_buff", entry) for entry in skill.debuffs]
            yield element("skill", attributes, children)


def write_skills():
    write("skill.xml", [line for skill in skill_rows() for line in skill])
    write_art("skills.json", [
        {"id": skills.skill_id(school, quality), "silhouette": skill.icon, "hue": skills.SCHOOLS[school][1],
         "quality": quality, "name": skill.name} for school, row in skills.SKILLS.items() for quality, skill in enumerate(row, 1)])
    rows = []
    for kind, first in rules.SKILL_MATERIALS.items():
        for quality in range(1, 5):
            for least, most in ((1, 4), (5, 9), (10, 14), (15, 19), (20, 24), (25, 29)):
                item = first + (4 if least >= rules.LATER_SKILLS else 0)
                count = quality * (1 + least // 5 % 3)
                rows.append({"skillno": quality, "clientshow": 1, "skilllevelMin": least, "skilllevelMax": most,
                             "gold": 200 * quality * quality * (least + 4), "type": kind,
                             "material": "".join(f"({item + place},{count})" for place in range(quality if quality < 4 else 4))})
    write_rows("SkillLevelMaterial.xml", "level", rows)


# Parts of random names. There are many, so that a name offered to a new player is rarely in use already.
NAME_PARTS = (
    "Swift Bold Merry Quiet Amber Frosty Lucky Wild Silver Stormy Little Grim Sunny Clever Rusty Velvet Brave Copper Dusty Early "
    "Foggy Gentle Golden Hazel Honest Icy Jolly Keen Mossy Misty Noble Proud Rainy Sleepy Spry Tidy Windy Winter Snowy Tawny".split(),
    "Fox Oak Star Wolf Ember River Moon Hawk Thorn Otter Raven Stone Fern Bear Lark Pine Ash Birch Brook Cloud "
    "Crane Dawn Elm Finch Heron Hare Ivy Lynx Maple Marsh Owl Reed Robin Rowan Wren Mole Swan Bee Toad Trout".split(),
    "heart song walker blade wind crown leaf paw shade whisper forge dancer light tail foot spark bell bridge cloak dream "
    "feather field flame gate glow grove hollow lantern mantle path quill rain ridge shield step stride thread water wing wood".split())


def main():
    write_global()
    write_texts()
    write_levels()
    all_cards = write_cards()
    write_skills()
    effects.write_effects(write_rows, write_section, write_art)
    for part in (items, gear, stages, drops, players, events):
        part.write(sys.modules[__name__])
    write_rows("random_name.xml", "part", [{"type": place, "value": part} for place, parts in enumerate(NAME_PARTS)
                                           for part in parts])
    # Written last: the texts on how to get a hero depend on all other tables.
    places = sources.Places(ASSETS / "config", {card["id"]: card["name"] for card in all_cards})
    write_rows("card.xml", "card", [card | {"comefrom": card["comefrom"] or places.of_hero(card["id"])} for card in all_cards])
    for fault in sources.missing(ASSETS / "config", places):
        print(fault)


if __name__ == "__main__":
    main()
