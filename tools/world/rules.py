"""The tuning values of the sample world ("global.xml") and the curves that cards follow."""

QUALITIES = range(1, 7)
HIGHEST_LEVEL = 120
STARS = 3

# Highest card level with one star, by quality (20: special cards). Each further star adds STAR_LEVELS.
FIRST_LEVELS = {1: 20, 2: 30, 3: 40, 4: 55, 5: 75, 6: 100, 20: 110}
STAR_LEVELS = 5

# Each quality makes a card a quarter stronger. Stars 2 and 3 each bring about a third of that.
QUALITY_STEP = 1.25
STAR_GAIN = {2: 0.08, 3: 0.16}

# How much attack, life and so on one point of strength ("power"), agility or wisdom gives.
RATIOS = {
    "power_to_attack": 7, "power_to_life_recover": 1, "power_to_life": 45, "agile_to_attack": 7, "agile_to_defend": 3,
    "agile_to_attack_speed": 0.07, "wisdom_to_attack": 7, "wisdom_to_magic_attack": 7, "wisdom_to_magic_defend": 3,
}

# What a piece of equipment adds to the fighting power, by quality: (first + levels gained) x second. Six pieces give
# about half as much as the hero who wears them.
PIECE_POWER = ((10, 15, 15, 20, 30, 40), (3, 3, 4, 5, 6, 7))

# Numbers that also appear in texts.
MEAL = 60  # power for one purchase
BAG_ROOM = 5  # places for one purchase
FIRST_TRAINING = 15  # card level from which training is possible
SEARCH_GOLD = 10, 5  # the price of a search for rivals: the product of both numbers and the player's level
SWORDS = 10  # each day fills the arena swords up to this number; as many victories a day over players nearby bring gold

# Items that several tables use.
EVOLVE_STONES = {1: 11, 2: 12, 3: 13, 4: 14, 5: 15}  # one kind for each quality
TRAIN_BOOKS = {"life": 21, "attack": 22, "magic_attack": 23}
FIRECRACKER = 126
NEVER_DRAWN = 141121, 151121  # the Lamplighter
QUICK_CLIMB_VIP = 3  # VIP level from which the tower can be climbed without watching each fight
# Skill materials: first item id by type (1 strength, 2 agility, 3 wisdom, 5 equipment). Each type has four items for
# lower skill levels and four from LATER_SKILLS on.
LATER_SKILLS = 15
SKILL_MATERIALS = {1: 51, 2: 76, 3: 101, 5: 141}


def up_experience(level):
    """The experience from one card level to the next."""
    return round(12 * ((level + 1) ** 2.5 - level ** 2.5) / 10) * 10


def quality_strength(quality):
    return QUALITY_STEP ** (quality - 1)


def skill_card_level(skill_level, quality):
    """The card level that a skill level needs. The four skills open at card levels 1, 10, 20 and 30; all can reach their
    highest level at the highest level of orange cards."""
    opens, top = max(1, 10 * (quality - 1)), FIRST_LEVELS[5] + (STARS - 1) * STAR_LEVELS
    return round(opens + (skill_level - 1) * (top - opens) / 29)


def ints(values):
    return ",".join(str(value) for value in values)


def by_quality(key, values, kind="int"):
    return [(key % quality, value, kind) for quality, value in zip(QUALITIES, values)]


def evolution():
    rows = []
    money = {1: 500, 2: 2000, 3: 8000, 4: 30000, 5: 150000, 6: 500000}
    for quality in QUALITIES:
        for star in range(1, STARS + 1):
            rows.append((f"evolve_money_Q{quality}S{star}", money[quality] * star, "int"))
    for quality, stone in EVOLVE_STONES.items():
        for star in range(1, STARS + 1):
            if quality == 5 and star == STARS:
                continue  # can't evolve further
            needs = f"I{stone}X{2 * star}"
            if star == STARS:  # the next quality also needs a second card of the same hero
                needs += f" C1Q{quality}S0L0X1"
            rows.append((f"evolve_need_Q{quality}S{star}", needs, "string"))
    return rows


def friend_pools():
    rows = []
    for pool in range(1, 7):
        rows += [(f"pool_{pool}_min_level", 20 * pool - 19, "int"), (f"pool_{pool}_max_level", 20 * pool, "int")]
    rows += [(f"level_{level}_to_pool", (level + 19) // 20, "int") for level in range(1, HIGHEST_LEVEL + 1)]
    return rows


def battle_resets():
    prices = {0: (10, 20, 40, 80), 1: (20, 40, 80, 160), 2: (20, 40, 80), 3: (50, 100)}
    return [(f"reset_battle_tokenB{kind}C{n}", price, "string") for kind, row in prices.items()
            for n, price in enumerate(row, 1)]


# (title, rows of key, value, type)
GLOBAL = [
    ("Card levels, stars and evolution", [
        *[(f"card_max_lv_base_Q{quality}", level, "int") for quality, level in FIRST_LEVELS.items()],
        ("card_max_lv_addition_per_star", STAR_LEVELS, "int"),
        *[(f"max_star_Q{quality}", STARS, "int") for quality in FIRST_LEVELS],
        *by_quality("upgrade_exp_ratio_Q%d", ["1.0"] * 6, "float"),
        *evolution(),
    ]),
    ("Strengthening and selling", [
        *by_quality("strengthen_base_consume_Q%d", [10, 20, 40, 80, 160, 250]),
        *by_quality("strengthen_base_exp_Q%d", [40, 100, 300, 1000, 3000, 6000]),
        *by_quality("card_sell_price_Q%d_base", [50, 150, 500, 2000, 8000, 20000]),
        *by_quality("card_sell_price_Q%d_multi", [10, 20, 50, 150, 400, 800]),
    ]),
    ("Training: books of life, attack and magic", [
        ("min_train_level", FIRST_TRAINING, "int"),
        ("train_life_item", TRAIN_BOOKS["life"], "int"),
        ("train_attack_item", TRAIN_BOOKS["attack"], "int"),
        ("train_magic_attack_item", TRAIN_BOOKS["magic_attack"], "int"),
    ]),
    ("Hero transform", [
        ("turn_need_token", "5,1,1,2,1,1,5,1,10,1.5", "string"),
        ("card_transform_cost", ints([50, 80, 120, 200, 300, 400, 600, 800]), "int[]"),
        ("card_transform_filtrate", ints([141121, 151121]), "int[]"),
    ]),
    ("What attributes are worth in battle", [
        *[(key, value, "string") for key, value in RATIOS.items()],
        # The game reads this key's text above, not this number.
        ("wisdom_to_magic_defend", RATIOS["wisdom_to_magic_defend"], "float"),
    ]),
    ("Battle: the chance that x points of speed bring a second blow is a * x / (x + b * level + c)", [
        ("attack_speed_param_a", 1, "string"), ("attack_speed_param_b", 1, "string"), ("attack_speed_param_c", 9, "string"),
        ("defend_param_a", 1, "string"), ("defend_param_b", 30, "string"), ("defend_param_c", 270, "string"),
        ("magic_defend_param_a", 1, "string"), ("magic_defend_param_b", 30, "string"), ("magic_defend_param_c", 270, "string"),
        ("magic_attack_param_a", 1, "string"), ("magic_attack_param_b", 0, "string"), ("magic_attack_param_c", 0, "string"),
        ("boss_attack_scale", 1.5, "string"), ("boss_life_scale", 3.0, "string"),
        ("pvp_life_scale", 1.5, "string"), ("pvp_hurt_scale", 0.8, "string"),
        ("pre_release_buffs", ints([101, 102, 110]), "string"),
    ]),
    ("Fighting power", [
        ("card_battle_strength_value", 5, "string"), ("card_battle_agile_value", 5, "string"),
        ("card_battle_wisdom_value", 5, "string"),
        *by_quality("skill_battle_q%d_base_value", [20, 30, 40, 60, 80, 100], "string"),
        *by_quality("skill_battle_q%d_level_value", [8, 10, 12, 16, 20, 24], "string"),
        # As numbers and as texts, since the game reads both.
        *by_quality("item_battle_q%d_base_value", PIECE_POWER[0]),
        *by_quality("item_battle_q%d_level_value", PIECE_POWER[1]),
        *by_quality("item_battle_q%d_base_value", PIECE_POWER[0], "string"),
        *by_quality("item_battle_q%d_level_value", PIECE_POWER[1], "string"),
        ("equit_battle_value", 1, "int"),
        *by_quality("max_equip_skill_lv_Q%d", [5, 10, 15, 20, 25, 30]),
    ]),
    ("The battle field", [
        *[(f"battle_row{row}_scale", scale, "float") for row, scale in
          enumerate(["0.38", "0.36", "0.34", "0.32", "0.30", "0.28"], 1)],
        ("battle_boss_scale", "0.4", "float"),
        ("self_aoe_global_pos_X", 320, "int"), ("self_aoe_global_pos_Y", 340, "int"),
        ("enemy_aoe_global_pos_X", 320, "int"), ("enemy_aoe_global_pos_Y", 790, "int"),
        *[(f"pvp_battle_ground_{n}", f"pvp_ground_{n}.png", "string") for n in (1, 2, 3)],
        *[(f"pvp_battle_ground_boss_{n}", f"pvp_ground_boss_{n}.png", "string") for n in (1, 2, 3)],
        *battle_resets(),
        ("reset_battle_shilianzhita", ints([2, 5]), "string"),
        ("auto_deadmode_needlevel", QUICK_CLIMB_VIP, "int"),
    ]),
    ("Power", [
        ("power_max", 120, "int"), ("power_add", MEAL, "int"), ("power_add_time", 300, "int"),
        ("power_max_buy_count", 3, "int"),
        ("power_expend_rmb", ints([20, 40, 60, 80, 100, 150, 200, 250, 300, 400, 500, 600, 700, 800, 900]), "int[]"),
        ("max_offline_power_buy_times", 5, "string"), ("give_times_per_day", 3, "string"), ("per_buy_token", 20, "string"),
    ]),
    ("Bags", [
        ("vip_bag_add_size", BAG_ROOM, "int"), ("vip_bag_max_size", 200, "int"),
        ("vip_bag_expend_rmb", ints(range(20, 320, 10)), "int[]"),
    ]),
    ("Lotteries", [
        ("Friend_lottery_level", 1, "int"), ("Friend_ten_lottery_level", 5, "int"), ("Rmb_lottery_level", 1, "int"),
        ("Rmb_ten_lottery_level", 5, "int"), ("equip_lottery_level", 8, "int"), ("equip_ten_lottery_level", 10, "int"),
        ("equip_purple_lottery_level", 20, "int"), ("lottery_default_pool_id", 1, "int"), ("lottery_need_token", 250, "int"),
        ("lottery_change_needs", "1,100;2,200;3,300", "string"), ("not_lottery_card", ints(NEVER_DRAWN), "string"),
        ("friend_lottery_consume_friend_point_1", 200, "int"), ("friend_lottery_consume_friend_point_10", 2000, "int"),
        ("token_lottery_consume_token_1", 200, "int"), ("token_lottery_consume_token_10", 1800, "int"),
        ("token_lottery_equip_consume_1", 150, "int"), ("token_lottery_equip_consume_10", 1350, "int"),
        ("gold_lottery_consume_1", 10000, "int"), ("gold_lottery_consume_10", 100000, "int"),
        ("lottery_nian_item", FIRECRACKER, "int"),
    ]),
    ("Friends", [
        ("max_give_friend_power_times", 10, "string"), ("max_receive_friend_power_times", 10, "string"),
        ("give_friend_power_count", 2, "string"), ("give_friend_power_award_token", 0, "string"),
        ("give_friend_power_award_friend_point", 10, "string"),
        ("receive_gift_times", 10, "int"), ("give_gift_times", 10, "int"),
        ("friend_point_award_with_random_friend", 5, "int"), ("friend_point_award_when_assist", 5, "int"),
        ("friend_point_multiply_with_friend", 2, "int"), ("friend_point_multiply_times_one_day", 20, "int"),
        ("friend_using_cd_in_hour", 4, "int"),
        ("pool_max_login_time", 72, "int"), ("pool_refresh_time", 30, "int"), ("push_num", 5, "int"),
        ("cache_player_hours", 24, "int"),
        *friend_pools(),
    ]),
    ("Tokens, names, league and mail", [
        ("reward_token_open", 1, "int"), ("reward_token_give", 10, "int"), ("reward_token_days", 7, "int"),
        ("reward_token_maxcount", 100, "int"), ("token_rename_cost", 200, "int"), ("leagure_bet_reward", 2, "int"),
        ("leagure_bet_step1", 1, "int"), ("leagure_bet_step2", 5, "int"),
        ("max_mail_days", 30, "int"), ("max_mail_counts", 100, "int"),
    ]),
    ("What opens when, and what is on show", [
        # As a number and as a text, since the game reads both.
        ("pvp_team_open_level", 40, "int"), ("pvp_team_open_level", 40, "string"), ("pvp_team_tutorial_level", 40, "int"),
        # Players above this level see the notice board: it is about the camp war, which opens at level 25.
        ("bulletin_level_limit", 24, "int"), ("enable_lose_guide_when_lv_less_than", 30, "int"),
        ("enable_activity_month_card", 1, "int"), ("enable_activity_recommend", 1, "int"), ("enable_activity_web", 0, "int"),
        ("activity_holiday_pic", "act_icon_holiday.png", "string"), ("activity_holiday_ccbi", "holiday_exchange.xml", "string"),
        ("tutorial_battle_interrupt_time", "12.0", "float"), ("replay_pve_battle", 0, "int"), ("play_tutorial_demo", 0, "int"),
        ("show_fps", 0, "int"),
    ]),
    ("Addresses: the server that runs beside the game", [
        ("serverlist_25", "http://127.0.0.1:8025/servers,http://127.0.0.1:8025/servers", "string"), ("on_off_list", "http://127.0.0.1:8025/switches", "string"),
        ("dynamic_res_url_8", "http://127.0.0.1:8025/version?", "string"),
        ("notice_android", "http://127.0.0.1:8025/notice", "string"), ("notice_activity", "http://127.0.0.1:8025/activity", "string"),
        ("community_page", "http://127.0.0.1:8025/notice", "string"),
    ]),
]
