"""The tables of effects, animations, buffs and sounds, for battles and screens."""

import skills

CAST, FLY, HIT, AREA, HELP = 1, 2, 3, 4, 5  # the last digits of the ids of a school's animations
FIRST_ANIMATION, FIRST_BUFF_ANIMATION, FIRST_SOUND, HELP_SOUND = 1000, 1500, 200, 98
ENDLESS = -1

# Sounds that screens and battles play by number: (number, file, 1 for music that repeats).
SOUNDS = [
    (71, "battle_music", 1), (72, "home_music", 1), (73, "click", 0), (74, "open", 0), (75, "strengthen", 0),
    (76, "gold_drop", 0), (77, "draw_friend", 0), (78, "card_flash", 0), (79, "draw_gem", 0), (80, "coins", 0),
    (81, "skill_up", 0), (82, "double_kill", 0), (83, "first_kill", 0), (84, "killing_3", 0), (85, "killing_7", 0),
    (86, "killing_11", 0), (87, "battle_horn", 0), (88, "killing_15", 0), (89, "perfect_kill", 0), (90, "defeat", 0),
    (91, "victory", 0), (94, "critical", 0), (96, "dodge", 0), (97, "card_death", 0), (HELP_SOUND, "help", 0), (109, "doors", 0),
    (110, "opening_music", 1), (111, "evolve", 0), (112, "reward", 0), (113, "tick", 0), (114, "level_up", 0),
]


# Animations that screens play by name: silhouette, hue, motion over the frames,
# seconds for one play, and the number of plays.
SCREENS = {
    # The main frame, the home page and the map
    "firefly": ("spark-spirit", 50, "drift", 6, ENDLESS), "pve_btn": ("treasure-map", 40, "pulse", 1.2, ENDLESS),
    "lingjiangbaoxiang": ("open-treasure-chest", 45, "shake", 1, ENDLESS), "huodong": ("party-popper", 320, "pulse", 1, ENDLESS),
    "loading_captain": ("swordman", 30, "walk", 3.6, ENDLESS), "loading_txt": ("sands-of-time", 45, "turn", .5, ENDLESS),
    "touzi": ("perspective-dice-six-faces-random", 45, "turn", .6, ENDLESS),
    # Cards and equipment
    **{f"{place}_special_fragment_Q{quality}": ("jigsaw-piece", hue, "pulse", 1.5, ENDLESS)
       for place in ("image", "head") for quality, hue in ((3, 210), (4, 280))},
    "compose_1": ("jigsaw-box", 262, "gather", 1, 1), "compose_2": ("star-swirl", 262, "burst", 1, 1),
    "gold_frame": ("abstract-050", 45, "flash", .6, 1),
    **{f"{what}_swallow": ("star-swirl", hue, "gather", .4, 1) for what, hue in
       (("strengthen", 45), ("skill", 200), ("equip", 25), ("evo", 280))},
    **{f"{what}_swallow_to": (None, hue, "comet", .3, 1) for what, hue in
       (("strengthen", 45), ("skill", 200), ("equip", 25), ("evo", 280))},
    "level_up": (None, 45, "burst", 1, 1), "strengthen_up": ("upgrade", 45, "rise", .8, 1), "strengthen_no_up": ("sunbeams", 45, "flash", .6, 1),
    "skill_upgrade": ("upgrade", 200, "rise", .8, 1), "equip_up": ("upgrade", 25, "rise", .8, 1),
    "equip_no_up": ("sunbeams", 25, "flash", .6, 1),
    "equipment_compose_effect": ("sun-radiations", 45, "burst", 1, 1), "evo_before": ("sunbeams", 280, "gather", .6, 1),
    "evo_after": ("sun-radiations", 280, "burst", 1, 1), "turnflash": ("plain-arrow", 45, "pulse", 1, ENDLESS),
    "card_transform_particle": ("sun-radiations", 200, "swirl", 1.5, 1),
    "card_transform_particle2": ("sun-radiations", 18, "swirl", 1.5, 1),
    "paper_compose_effect1": ("scroll-unfurled", 45, "pulse", 2, 1), "paper_compose_effect2": ("star-swirl", 45, "swirl", 2, 1),
    "paper_compose_effect3": ("sun-radiations", 45, "burst", 1, 1),
    # Draws and rewards
    "gem_lottery_particle": ("cut-diamond", 200, "rain", 2.5, 1), "friend_lottery_particle": ("hearts", 330, "rain", 2.5, 1),
    "firecracker_particle": ("firework-rocket", 15, "burst", 2.5, 1), "bet_award_effect": ("two-coins", 45, "burst", 1, 1),
    **{f"beginner_award_{day}": (None, 45, "border", 1, ENDLESS) for day in range(1, 8)},
    # The arena, the league and the tower
    "duijue": ("crossed-swords", 15, "slam", 1.5, 1), "doortext": ("crossed-swords", 45, "pulse", 1, ENDLESS),
    "league_entrance_effect": ("laurel-crown", 45, "pulse", 1.2, ENDLESS),
    "leagure_replay_lighting": ("lightning-storm", 225, "flash", 1.2, 1), "towertarget": (None, 45, "floor", 1, ENDLESS),
    "towersign": ("plain-arrow", 45, "beckon", .8, ENDLESS), "towerwin": ("explosion-rays", 45, "burst", 1, 1),
    "print_star": ("round-star", 45, "slam", .4, 1),
    # Cards on the battle field
    "recover": ("healing", 100, "rise", .8, 1), "revieEffect": ("angel-wings", 50, "rise", 1, 1),
    "deadEffect": ("death-skull", 0, "fade", 1, 1), "smashEffect": ("broken-bone", 0, "burst", .8, 1),
    "dropMoneyEffect": ("two-coins", 45, "burst", 1, 1), "boxing": ("open-treasure-chest", 45, "slam", 1, 1),
    "hero_card_flash": ("sunbeams", 50, "flash", .5, 1), "ruchangyanwu": ("dust-cloud", 30, "puff", .6, 1),
    "boss_march_in": ("sun-radiations", 0, "burst", 1, 1),
}
# The animations above that are particle effects, with the particles' motion.
PARTICLES = {"firefly": "drift", "gem_lottery_particle": "shower", "friend_lottery_particle": "shower",
             "firecracker_particle": "fireworks", "card_transform_particle": "swirl", "card_transform_particle2": "swirl"}
# Frame sizes that differ from the usual one.
SIZES = {
    **{f"image_special_fragment_Q{quality}": (300, 300) for quality in (3, 4)},
    **{f"head_special_fragment_Q{quality}": (104, 104) for quality in (3, 4)},
    "level_up": (440, 440), "gold_frame": (180, 180), "print_star": (150, 150), "turnflash": (68, 68), "towersign": (270, 270), "towertarget": (210, 440),
    **{f"beginner_award_{day}": (564, 152) if day == 7 else (188, 188) for day in range(1, 8)},
    "lingjiangbaoxiang": (96, 96), "huodong": (80, 80), "pve_btn": (84, 84), "loading_txt": (80, 80),
    "strengthen_up": (300, 300), "skill_upgrade": (300, 300), "equip_up": (300, 300), "equipment_compose_effect": (340, 340), "evo_after": (340, 340),
    "boss_march_in": (340, 340), "duijue": (560, 300), "wave_1": (480, 260), "wave_2": (480, 260), "wave_boss": (480, 260),
    "revieEffect": (420, 420), "deadEffect": (340, 340), "smashEffect": (420, 420),  # large: the client scales them down with the card
    "dropMoneyEffect": (160, 160), "bet_award_effect": (130, 130), "boxing": (100, 100), "ruchangyanwu": (260, 120),
    "leagure_replay_lighting": (340, 340), "paper_compose_effect3": (300, 300), "recipe_light": (260, 260),
}
LIFTS = {"towertarget": 36, "towersign": 96}  # how far above its position an animation is drawn
STAYS = {"print_star"}  # animations with the motion "slam" that don't fade out at their end
TEXTS = {"wave_1": "Fight!", "wave_2": "Next Wave", "wave_boss": "Boss", "duijue": "Duel"}
# Animations that are played by number: the words before a battle's waves ("Fight!"), and the light over a finished recipe.
NUMBERED = {
    901: ("wave_1", "battle-axe", 200, "slam", 1.2, 1), 902: ("wave_2", "battle-axe", 45, "slam", 1.2, 1),
    903: ("wave_boss", "crowned-skull", 0, "slam", 1.5, 1), 10009: ("recipe_light", "sunbeams", 45, "burst", .3, 1),
}


def animation(school, part):
    return FIRST_ANIMATION + 10 * skills.SCHOOLS[school][0] + part


def sound(school, part):
    return HELP_SOUND if part == HELP else FIRST_SOUND + 2 * skills.SCHOOLS[school][0] + (0 if part == CAST else 1)


def phases(school, reach, friendly, detail, great, closeup, plain):
    """The phases of one effect. `detail`: 2 everything, 1 no cast animation for normal attacks, 0 only what is needed.
    A skill shows its cast animation in the phase `skill_ready`, and a great skill also on the enemies that it hits.
    The phases before `explode` take about as long as the client shows a skill's name (1.5 seconds), so that the name
    has gone when the hit appears. The greatest skills (`closeup`) show their name in a close-up after `skill_ready`."""
    travels = 0 if friendly else animation(school, AREA if reach == 2 else FLY)
    rows = [
        {"name": "skill_ready", "duration": 0.4 if closeup else 1.1, "animation": animation(school, CAST) if detail else 0},
        {"name": "launch", "duration": 0.2, "animation": animation(school, CAST) if plain and detail == 2 else 0},
        {"name": "perform", "duration": 0.1 if friendly else 0.5 if reach == 2 else 0.25, "speed": 1100, "animation": travels},
        {"name": "explode", "duration": 0.4, "animation": animation(school, HELP if friendly else HIT) if detail or not friendly else 0},
    ]
    if great and detail and not friendly:
        rows.append({"name": "explode", "duration": 0.4, "animation": animation(school, CAST)})
    return [{key: value for key, value in row.items() if value != 0} for row in rows]


def effect(effect_id, school, detail, *, everywhere=False, friendly=False, great=False, closeup=False, plain=False):
    reach = 1 if friendly else 2 if everywhere else skills.SCHOOLS[school][5]
    return {"skill_id": effect_id, "effect_type": reach}, phases(school, reach, friendly, detail, great, closeup, plain)


def all_effects(detail):
    for school, row in skills.SKILLS.items():
        for quality, skill in enumerate(row, 1):
            yield effect(skills.skill_id(school, quality), school, detail, everywhere=skill.enemy == skills.ALL,
                         friendly=skill.hits in (skills.NO_ATTACK, skills.HEAL), great=quality >= 3,
                         closeup=quality == 4 and not (skill.area or skill.shape))
    for effect_id, school in skills.NORMAL_ATTACKS.values():
        yield effect(effect_id, school, detail, plain=True)


def animations():
    for school in skills.SCHOOLS:
        name = "fx_" + school
        yield {"id": animation(school, CAST), "type": "particle", "filename": name + "_cast.plist", "duration": 1}
        yield {"id": animation(school, FLY), "type": "sequence", "filename": name + "_fly", "play_time": 0.4, "repeat": ENDLESS}
        yield {"id": animation(school, HIT), "type": "sequence", "filename": name + "_hit", "play_time": 0.4}
        yield {"id": animation(school, AREA), "type": "particle", "filename": name + "_area.plist", "duration": 1}
        yield {"id": animation(school, HELP), "type": "particle", "filename": name + "_cast.plist", "duration": 1}
    for key, (buff, _, _, silhouette, _) in skills.BUFFS.items():
        if silhouette:
            yield {"id": FIRST_BUFF_ANIMATION + buff, "type": "sequence", "filename": "fx_buff_" + key, "play_time": 1,
                   "repeat": ENDLESS}


def screen_animations():
    for name, (_, _, _, seconds, repeat) in SCREENS.items():
        if name in PARTICLES:
            yield {"name": name, "type": "particle", "filename": name + ".plist", "duration": seconds if repeat == 1 else ENDLESS}
            continue
        yield {"name": name, "type": "sequence", "filename": name, "play_time": seconds, "repeat": repeat}
    for number, (name, _, _, _, seconds, repeat) in NUMBERED.items():
        yield {"id": number, "type": "sequence", "filename": name, "play_time": seconds, "repeat": repeat}


def buffs():
    for key, (buff, good_or_bad, name, silhouette, _) in skills.BUFFS.items():
        row = {"id": buff, "overlay": 0, "overlay_count": 1, "good_or_bad": good_or_bad, "name": name,
               "buff_type": {"frog": 1, "stealth": 3}.get(key, 2)}
        if key == "frog":
            row["change"] = "card_image_h059.png"
        if silhouette:
            row["animate_id"] = FIRST_BUFF_ANIMATION + buff
        yield row


def pictures():
    """The animations' sprite sheets and particles. `motion` says how the silhouette moves over the frames."""
    for school, (_, hue, fly, hit, cast, reach) in skills.SCHOOLS.items():
        name = "fx_" + school
        yield {"id": name + "_cast", "kind": "particle", "silhouette": hit, "hue": hue, "motion": cast}
        yield {"id": name + "_fly", "kind": "sheet", "silhouette": fly, "hue": hue, "motion": "beam" if reach == 6 else "fly"}
        yield {"id": name + "_hit", "kind": "sheet", "silhouette": hit, "hue": hue, "motion": "burst"}
        yield {"id": name + "_area", "kind": "particle", "silhouette": fly, "hue": hue, "motion": "rain"}
    for key, (_, _, name, silhouette, hue) in skills.BUFFS.items():
        if silhouette:
            yield {"id": "fx_buff_" + key, "kind": "sheet", "silhouette": silhouette, "hue": hue, "motion": "pulse",
                   "size": (170, 170)}

    numbered = {name: row for name, *row in NUMBERED.values()}
    for name, (silhouette, hue, motion, _, _) in {**SCREENS, **numbered}.items():
        yield {"id": name, "kind": "particle" if name in PARTICLES else "sheet", **({"silhouette": silhouette} if silhouette else {}), "hue": hue,
               "motion": PARTICLES.get(name, motion), **({"stays": True} if name in STAYS else {}), **({"size": SIZES[name]} if name in SIZES else {}),
               **({"lift": LIFTS[name]} if name in LIFTS else {}), **({"text": TEXTS[name]} if name in TEXTS else {})}


def write_effects(write_rows, write_section, write_art):
    for name, detail in (("effect.xml", 2), ("effect_optim.xml", 1), ("effect_low.xml", 0)):
        write_rows(name, "effect", [(attributes, [("phase", phase) for phase in rows]) for attributes, rows in all_effects(detail)])
    for name in ("buff.xml", "buff_low.xml"):  # buffs are shown at every level of detail
        write_rows(name, "buff", buffs())
    battle = list(animations())
    write_section("animation.xml", "battle", "animation", battle)
    write_section("animation.xml", "screens", "animation", screen_animations())
    sheets = [row["filename"] for row in battle if row["type"] == "sequence"]
    write_section("sequence_package.xml", "battle", "package",
                  [{"id": 100 + place, "filename": sheet} for place, sheet in enumerate(sheets)])
    write_section("sequence_package.xml", "cards", "package",
                  [{"id": 1 + place, "filename": f"card_image_{layer}"} for place, layer in enumerate(("frame", "corner"))])
    write_rows("sound.xml", "sound",
               [{"id": number, "filename": name + ".wav", "repeat": repeat} for number, name, repeat in SOUNDS] +
               [{"id": sound(school, part), "filename": f"{school}_{'cast' if part == CAST else 'hit'}.wav"}
                for school in skills.SCHOOLS for part in (CAST, HIT)])
    write_rows("perform.xml", "perform", [{"animation": animation(school, part), "sound": sound(school, part)}
                                          for school in skills.SCHOOLS for part in (CAST, HIT, AREA, HELP)])
    write_art("effects.json", pictures())
