"""The tables of player levels, a new player's possessions, VIP levels, tasks and made-up players."""

import items
import rules
import stages

MOST_FRIENDS = 100


def level_experience(level):
    """The experience from this level to the next: as much as one battle gives at first, a day's power (288 points) at
    level 32, and two weeks' power at level 120."""
    return stages.experience(4 + .28 * level ** 2, level)


def rivals():
    """The made-up players, by arena points; the gaps grow towards the top. Each is as strong as a sensible player with
    that many points; the last one has about five months' progress."""
    for place in range(72):
        points = round(800 + 25 * place + 2 * max(0, place - 40) ** 2)
        day = max(0, (points - 1000) / 25)
        level = round(15 + 4.5 * day ** .5)
        size = sum(level >= opens for opens in (0, 2, 15, 25, 40))
        hero = round(23 + 4 * day ** .5) - max(0, 1000 - points) // 25
        quality = min(4.6, 1.7 + day / 25)  # of the first hero; the last hero's is almost 1 higher
        yield {"points": points, "level": level, "heroes": ",".join(
            f"({min(5, int(quality + place / size))},{hero + 1 - place})" for place in range(size))}


STARTERS = (111014, 112036, 113076)  # a new player chooses one of these heroes

# VIP level, points needed, {privilege: its value from this level on}.
EXPERIENCE, ELITE, NORMAL, POWER, AUTO, SPEED, EVENT_RESET, NORMAL_RESET, ELITE_RESET, EVENT_TIMES = 1, 2, 3, 4, 5, 6, 7, 8, 9, 12
VIP = [
    (1, 60, {POWER: 1, AUTO: 0}), (2, 300, {POWER: 2, NORMAL: 2, NORMAL_RESET: 1}), (3, 980, {POWER: 3, SPEED: 0, ELITE: 1}),
    (4, 1980, {POWER: 4, ELITE_RESET: 1, NORMAL: 4}), (5, 3980, {POWER: 5, EXPERIENCE: 110, ELITE: 2, EVENT_TIMES: 1}),
    (6, 7980, {POWER: 6, NORMAL_RESET: 2, EVENT_RESET: 1}), (7, 14980, {POWER: 7, ELITE_RESET: 2, NORMAL: 6}),
    (8, 29980, {POWER: 8, EXPERIENCE: 120, ELITE: 3}), (9, 59980, {POWER: 9, NORMAL_RESET: 3, EVENT_TIMES: 2, EVENT_RESET: 2}),
    (10, 99980, {POWER: 10, EXPERIENCE: 130, ELITE_RESET: 3, ELITE: 5, NORMAL: 10}),
]
PRIVILEGE_LINES = {  # {s} becomes "s" in the plural, and nothing in the singular
    EXPERIENCE: "Your heroes gain {}% more experience", ELITE: "{} more fight{s} on each elite stage", NORMAL: "{} more fight{s} on each stage",
    POWER: "{} more power refill{s} a day", AUTO: "AUTO in battle, at any level", SPEED: "Speed x3 in battle, at any level",
    EVENT_RESET: "{} reset{s} a day for each event stage", NORMAL_RESET: "{} reset{s} a day for each stage",
    ELITE_RESET: "{} reset{s} a day for each elite stage", EVENT_TIMES: "{} more fight{s} on event stages"}
# Advantages that aren't in the table of privileges: (VIP level, text).
MORE_LINES = ((1, "Battles can be skipped"), (rules.QUICK_CLIMB_VIP, "A quick climb up the Endless Stair"))

ONCE, DAILY = 1, 2  # types of tasks; daily ones begin anew each day
# What tasks count. The order gives their numbers in the table, from 1 on.
PASS_STAGE, REACH_LEVEL, WIN_STAGES, DRAW, STRENGTHEN, ARENA_FIGHTS, ARENA_WINS, LOGIN, RECHARGE, EVOLVE = range(1, 11)
GOLD, ITEM, GEMS, POWER_REWARD, CARD, EQUIP, VIP_POINTS = range(1, 8)
NO_LIST, RECHARGE_LIST, TASK_LIST, ARENA_LIST, BEGINNER = 0, 1, 2, 3, 5
FIRST_RECHARGE = 734  # the client's page for the first purchase uses this id
CHALLENGE, UPGRADE, LOGIN_TAB = 1, 2, 3


def reward_icon(kind, reward):
    if kind == ITEM:
        return f"item_{reward}.png"
    if kind in (CARD, EQUIP):
        return reward
    return {GOLD: "misson_money.png", GEMS: "misson_demo.png", POWER_REWARD: "act_icon_top13.png", VIP_POINTS: "buy_vip_1.png"}[kind]


def chains():
    """Chains of tasks: first id, list, tab of the main list, steps (event, the count, level or
    stage that it needs, reward kind, reward, text)."""
    last_stage = [stages.battle_id(map_id, stages.field_id(number, 6), 5) for number, (map_id, *_) in enumerate(stages.CHAPTERS, 1)]
    yield 1001, TASK_LIST, CHALLENGE, [(PASS_STAGE, stage, GEMS, 50 * number, f"Finish {stages.CHAPTERS[number - 1][2].replace('The', 'the')}")
                               for number, stage in enumerate(last_stage, 1)]
    yield 1101, TASK_LIST, UPGRADE, [(REACH_LEVEL, level, GOLD, 1000 * level, f"Reach level {level}") for level in range(5, 121, 5)]
    yield 1201, TASK_LIST, CHALLENGE, [(WIN_STAGES, count, CARD, wisp, f"Win {count} battles on the map")
                               for count, wisp in ((10, 213104), (50, 213105), (200, 223099), (500, 213107), (1000, 213107))]
    yield 1301, TASK_LIST, UPGRADE, [(EVOLVE, count, GEMS, gems, f"Evolve heroes {count} times" if count > 1 else "Evolve a hero")
                               for count, gems in ((1, 20), (5, 50), (20, 100), (50, 200), (100, 300))]
    yield 1401, TASK_LIST, UPGRADE, [(STRENGTHEN, 1, CARD, 213098, "Strengthen a hero"), (DRAW, 1, CARD, 213104, "Draw a hero"),
                               (DRAW, 10, EQUIP, 32, "Draw ten heroes"), (DRAW, 100, CARD, 223099, "Draw a hundred heroes")]
    yield FIRST_RECHARGE, NO_LIST, 0, [(RECHARGE, 1, CARD, 142078, "Buy gems for the first time")]
    yield 2001, RECHARGE_LIST, 0, [(RECHARGE, gems, GEMS, gems // 10, f"Buy {gems} gems") for gems in (60, 300, 980, 1980, 3280, 6480)]
    yield 2101, RECHARGE_LIST, 0, [(REACH_LEVEL, level, GEMS, 5 * level, f"Reach level {level}") for level in (10, 20, 30, 40, 50, 60, 80, 100)]
    yield 2201, TASK_LIST, LOGIN_TAB, [(LOGIN, days, POWER_REWARD, 20 + days, f"Play on {days} different days") for days in (3, 7, 14, 30)]
    yield 3001, ARENA_LIST, 0, [(ARENA_FIGHTS, count, GOLD, gold, f"Fight {count} rivals" if count > 1 else "Fight a rival")
                                for count, gold in ((1, 1000), (5, 3000), (20, 8000), (100, 25000))]
    yield 3101, ARENA_LIST, 0, [(ARENA_WINS, count, GEMS, gems, f"Beat {count} rivals" if count > 1 else "Beat a rival")
                                for count, gems in ((1, 10), (10, 30), (50, 80), (200, 200))]
    yield 5001, BEGINNER, 0, [(LOGIN, day, GEMS, gems, f"Day {day}") for day, gems in enumerate((20, 30, 50, 60, 80, 100, 200), 1)]


# Event, how often, reward kind, reward, text, lowest player level.
DAILY_TASKS = [(WIN_STAGES, 10, GEMS, 15, "Win 10 battles on the map today", 1), (STRENGTHEN, 2, CARD, 213098, "Strengthen heroes twice today", 1),
               (DRAW, 1, GOLD, 3000, "Draw a hero today", 1), (ARENA_FIGHTS, 5, GEMS, 15, "Fight 5 rivals today", 16)]


def tasks():
    for place, (event, count, kind, reward, text, level) in enumerate(DAILY_TASKS):
        yield {"Task_ID": 4001 + place, "Task_Type": DAILY, "Task_Icon": reward_icon(kind, reward), "Task_Priority": 190 - place, "Task_Next": 0, "Task_Level": level,
               "Task_Event": event, "Event_Param": count, "LimitedCount": 1, "Reward_Type": kind, "Reward": reward, "Task_Disc": text, "Task_Last": 0,
               "Task_entrance": TASK_LIST, "TaskTag": LOGIN_TAB}
    for first, entrance, tab, steps in chains():
        for place, (event, numbers, kind, reward, text) in enumerate(steps):
            task = first + place
            yield {"Task_ID": task, "Task_Type": ONCE, "Task_Icon": reward_icon(kind, reward), "Task_Priority": 10 * (20 - first % 1000 // 100) + 9 - min(place, 9),
                   "Task_Next": task + 1 if place + 1 < len(steps) else 0, "Task_Level": numbers if event == REACH_LEVEL else 1,
                   "Task_Event": event, "Event_Param": numbers, "LimitedCount": 1, "Reward_Type": kind, "Reward": reward, "Task_Disc": text,
                   "Task_Last": task - 1 if place else 0, "Task_entrance": entrance, "TaskTag": tab}


def vip(world):
    element = world.element
    info, held = [], {}
    for level, points, adds in VIP:
        held.update(adds)
        info += element("row", {"key": "vip_level_info", "vip_level": level, "vip_needexp": points, "vip_privilege_id": rules.ints(sorted(held))})
        info += [line for privilege, value in adds.items()
                 for line in element("row", {"key": "vip_privilege", "id": privilege, "vip_level": level, "param": value})]
    held, described = {}, []
    for level, _, adds in VIP:
        held.update(adds)
        described.append(element("level", {}, [element("line", {"key": PRIVILEGE_LINES[privilege].format(
            value - 100 if privilege == EXPERIENCE else value, s="" if value == 1 else "s")}) for privilege, value in sorted(held.items())]
                                 + [element("line", {"key": line}) for first, line in MORE_LINES if level >= first]))
    gifts = [element("gift", {"need_level": level, "need_token": 50 * level, "give_gold": 20000 * level,
                              "give_item": f"{rules.EVOLVE_STONES[min(5, 1 + level // 2)]},{level};{items.HORN},{level}",
                              "give_equip": f"{20 + min(5, 1 + level // 2)},1" if level % 2 == 0 else "",
                              "give_card": f"{(213104, 213105, 223099, 223099, 213107)[level // 2]},1" if level % 2 else ""}) for level, *_ in VIP]
    world.write("vip.xml", ["<levels>", *info, "</levels>"] + element("descriptions", {}, described) + element("vip_gift", {}, gifts))


def write(world):
    levels = range(1, rules.HIGHEST_LEVEL + 1)
    world.write_rows("player_level.xml", "level", [
        {"level": level, "levelup_exp": level_experience(level), "leader": 10 + level // 2, "bag": level // 10 * 2, "power": level // 5,
         "friend": min(MOST_FRIENDS, 20 + level), "add_strength": level // 10, "add_agile": level // 10, "add_wisdom": level // 10} for level in levels])
    world.write_rows("rivals.xml", "rival", list(rivals()))
    vip(world)
    rows = list(tasks())
    world.write_rows("TaskConfig.xml", "task", rows)
    element = world.element
    lines = [element("init_card", {"card_id": card, "card_exp": 0, "card_star": 1}) for card in STARTERS]
    lines += [element("card", {"id": card, "level": 1, "star": 1}) for card in (111001, 113083)]
    lines += [element("init_equip", {"id": 11, "count": 1, "exp": 0}), element("init_equip", {"id": 41, "count": 1, "exp": 0})]
    lines += [element("item", {"id": item, "count": count}) for item, count in ((rules.EVOLVE_STONES[2], 4), (items.SWORD, 5), (items.HORN, 3), (51, 5), (76, 5), (101, 5))]
    lines += [element("task", {"id": row["Task_ID"]}) for row in rows if row["Task_Last"] == 0 and row["Task_Type"] == ONCE]
    world.write("initial_player.xml", [line for part in lines for line in part],
                attributes=' level="2" power="120" gold="10000" honor="0" vip_exp="0" bag="50" leader="30" rmb="300"')
