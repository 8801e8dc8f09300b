"""What skills look and sound like in battle: effects, animations, buffs and sounds."""

import skills

CAST, FLY, HIT, AREA = 1, 2, 3, 4  # the last digit of a school's animations
FIRST_ANIMATION, FIRST_BUFF_ANIMATION, FIRST_SOUND = 1000, 1500, 200
ENDLESS = -1

# The sounds that screens and battles ask for by number; 1 marks music that repeats.
SOUNDS = [
    (71, "battle_music", 1), (72, "home_music", 1), (73, "click", 0), (74, "open", 0), (75, "strengthen", 0),
    (76, "gold_drop", 0), (77, "draw_friend", 0), (78, "card_flash", 0), (79, "draw_gem", 0), (80, "coins", 0),
    (81, "skill_up", 0), (82, "double_kill", 0), (83, "first_kill", 0), (84, "killing_3", 0), (85, "killing_7", 0),
    (86, "killing_11", 0), (87, "battle_horn", 0), (88, "killing_15", 0), (89, "perfect_kill", 0), (90, "defeat", 0),
    (91, "victory", 0), (94, "critical", 0), (96, "dodge", 0), (97, "card_death", 0), (109, "doors", 0),
    (110, "opening_music", 1), (111, "evolve", 0), (112, "reward", 0), (113, "tick", 0),
]


def animation(school, part):
    return FIRST_ANIMATION + 10 * skills.SCHOOLS[school][0] + part


def sound(school, part):
    return FIRST_SOUND + 2 * skills.SCHOOLS[school][0] + (0 if part == CAST else 1)


def phases(school, reach, friendly, detail):
    """The phases of one effect; detail: 2 everything, 1 without the gesture's light, 0 only what is needed."""
    travels = 0 if friendly else animation(school, AREA if reach == 2 else FLY)
    rows = [
        {"name": "skill_ready", "duration": 0.5, "animation": animation(school, CAST) if detail else 0},
        {"name": "launch", "duration": 0.2, "animation": animation(school, CAST) if detail == 2 else 0},
        {"name": "perform", "duration": 0.5 if reach == 2 else 0.25, "speed": 1100, "animation": travels},
        {"name": "explode", "duration": 0.4, "animation": animation(school, CAST if friendly else HIT) if detail or not friendly else 0},
    ]
    return [{key: value for key, value in row.items() if value != 0} for row in rows]


def effect(effect_id, school, detail, *, everywhere=False, friendly=False):
    reach = 1 if friendly else 2 if everywhere else skills.SCHOOLS[school][5]
    return {"skill_id": effect_id, "effect_type": reach}, phases(school, reach, friendly, detail)


def all_effects(detail):
    for school, row in skills.SKILLS.items():
        for quality, skill in enumerate(row, 1):
            yield effect(skills.skill_id(school, quality), school, detail, everywhere=skill.enemy == skills.ALL,
                         friendly=skill.hits in (skills.NO_ATTACK, skills.HEAL))
    for effect_id, school in skills.NORMAL_ATTACKS.values():
        yield effect(effect_id, school, detail)


def animations():
    for school in skills.SCHOOLS:
        name = "fx_" + school
        yield {"id": animation(school, CAST), "type": "particle", "filename": name + "_cast.plist", "duration": 1}
        yield {"id": animation(school, FLY), "type": "sequence", "filename": name + "_fly", "play_time": 0.4, "repeat": ENDLESS}
        yield {"id": animation(school, HIT), "type": "sequence", "filename": name + "_hit", "play_time": 0.4}
        yield {"id": animation(school, AREA), "type": "particle", "filename": name + "_area.plist", "duration": 1}
    for key, (buff, _, _, silhouette, _) in skills.BUFFS.items():
        if silhouette:
            yield {"id": FIRST_BUFF_ANIMATION + buff, "type": "sequence", "filename": "fx_buff_" + key, "play_time": 1,
                   "repeat": ENDLESS}


def buffs(detail):
    for key, (buff, good_or_bad, name, silhouette, _) in skills.BUFFS.items():
        row = {"id": buff, "overlay": 0, "overlay_count": 1, "good_or_bad": good_or_bad, "name": name,
               "buff_type": {"frog": 1, "stealth": 3}.get(key, 2)}
        if key == "frog":
            row["change"] = "card_image_h059.png"
        if silhouette and detail:
            row["animate_id"] = FIRST_BUFF_ANIMATION + buff
        yield row


def pictures():
    """The sheets and particles behind the animations. `motion` says how the silhouette moves over the frames."""
    for school, (_, hue, fly, hit, cast, reach) in skills.SCHOOLS.items():
        name = "fx_" + school
        yield {"id": name + "_cast", "kind": "particle", "silhouette": hit, "hue": hue, "motion": cast}
        yield {"id": name + "_fly", "kind": "sheet", "silhouette": fly, "hue": hue, "motion": "beam" if reach == 6 else "fly"}
        yield {"id": name + "_hit", "kind": "sheet", "silhouette": hit, "hue": hue, "motion": "burst"}
        yield {"id": name + "_area", "kind": "particle", "silhouette": fly, "hue": hue, "motion": "rain"}
    for key, (_, _, name, silhouette, hue) in skills.BUFFS.items():
        if silhouette:
            yield {"id": "fx_buff_" + key, "kind": "sheet", "silhouette": silhouette, "hue": hue, "motion": "pulse"}


def write_effects(write_rows, write_section, write_art):
    for name, detail in (("effect.xml", 2), ("effect_optim.xml", 1), ("effect_low.xml", 0)):
        write_rows(name, "effect", [(attributes, [("phase", phase) for phase in rows]) for attributes, rows in all_effects(detail)])
    for name, detail in (("buff.xml", True), ("buff_low.xml", False)):
        write_rows(name, "buff", buffs(detail))
    battle = list(animations())
    write_section("animation.xml", "battle", "animation", battle)
    sheets = [row["filename"] for row in battle if row["type"] == "sequence"]
    write_section("sequence_package.xml", "battle", "package",
                  [{"id": 100 + place, "filename": sheet} for place, sheet in enumerate(sheets)])
    write_rows("sound.xml", "sound",
               [{"id": number, "filename": name + ".wav", "repeat": repeat} for number, name, repeat in SOUNDS] +
               [{"id": sound(school, part), "filename": f"{school}_{'cast' if part == CAST else 'hit'}.wav"}
                for school in skills.SCHOOLS for part in (CAST, HIT)])
    write_rows("perform.xml", "perform", [{"animation": animation(school, part), "sound": sound(school, part)}
                                          for school in skills.SCHOOLS for part in (CAST, HIT, AREA)])
    write_art("effects.json", pictures())
