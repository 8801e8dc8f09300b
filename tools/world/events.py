"""The tables of events, league, draws, arena, camp war, gifts, stores and broadcasts."""

import json

import cards
import drops
import gear
import heroes
import items
import monsters
import rules
import stages

FIRST_DAY, LAST_DAY = "2024.01.01 00:00", "2037.12.31 23:59"


def pairs(*things):
    return ";".join(f"{thing},{count}" for thing, count in things)


def activities(world):
    element = world.element
    tier = {"card": "", "equip": "", "item": "", "token": 0}
    stones = list(rules.EVOLVE_STONES.values())
    # The page shows only the first three rewards of a tier.
    recharge = [element("sinrecharge", {**tier, "price": price, "gold": 100 * price, "count": 1,
                                        "item": pairs((stones[min(4, place)], 3 + place), *([] if card else [(items.HORN, 1)])),
                                        "card": pairs((card, 1)) if card else "", "desc": f"Buy {price} gems at once"})
                for place, (price, card) in enumerate(((60, 0), (300, 213104), (980, 223099), (1980, 142078), (3280, 213107), (6480, 553405)))]
    consume = [element("consume", {**tier, "total": total, "gold": 0 if equip else 50 * total, "token": total // 20, "item": pairs((items.INKS[min(6, 3 + place // 2)], 2 + place)),
                                   "equip": pairs((equip, 1)) if equip else "", "desc": f"Spend {total} gems in all"})
               for place, (total, equip) in enumerate(((500, 0), (1000, 33), (3000, 64), (6000, 75), (12000, 85), (30000, 55)))]
    season = {"begin_time": FIRST_DAY, "end_time": LAST_DAY}
    world.write("Activity.xml", [line for section in (
        element("power", {}, [element("act_power", {"fir_time_min": 11, "fir_time_max": 13, "sec_time_min": 17, "sec_time_max": 20, "add_power_max": 30})]),
        element("first_recharge", {}, [element("frecharge", {"begin_time": LAST_DAY})]),
        element("recharge_single", season, recharge), element("act_consume", season, consume)) for line in section])


def league(world):
    gems = (20, 50, 100, 200, 300, 450, 700)  # by round reached; the champion gets as many as a month card gives in a week
    rows = []
    for reached in range(7):
        better = reached + 1
        equip = {}
        for colour, count, ids in (("blue", 2 if reached < 3 else 0, (13, 23, 33)), ("purple", reached // 2, (14, 44, 64)), ("orange", int(reached > 4), (15, 25, 35)),
                                   ("purple_path", int(reached > 1), (14 + gear.PLAN, 44 + gear.PLAN)), ("orange_path", int(reached > 3), (15 + gear.PLAN, 35 + gear.PLAN))):
            equip.update({f"equip_{colour}": rules.ints(ids), f"equip_{colour}_count": count})
        rows.append({"round": reached, "gold": 50000 * better, "token": gems[reached],
                     "item": pairs((rules.EVOLVE_STONES[5], better), (items.INKS[5], better), (items.SWORD, 5)), **equip})
    world.write_rows("leagure_reward.xml", "reward", rows)
    # The highest stakes. They are low, since even a lost bet gives the stake back: players can only gain.
    world.write_rows("betData.xml", "bet", [{"level": level, "round": reached, "token": 15 + 5 * (level // 30) + 5 * (reached > 2)}
                                            for level in range(1, rules.HIGHEST_LEVEL + 1) for reached in range(7)])
    # When each round is fought, in hours after the season's beginning: one round a day, from the second day on.
    world.write_rows("leagure_time.xml", "time", [{"round": number, "hour": 24 * (number + 1)} for number in range(6)])


# Draws by type: 3 for friend points, 4 for gems, 5 gear for gold, 6 today's card, 7 today's gear, 9 gear for gems, 10 for
# rockets, 11 and 12 free. Values: the weights of the five qualities, then of wisps and hens, then of guests.
CARD_DRAWS = {3: (500, 300, 50, 0, 0, 150), 4: (0, 300, 500, 180, 20), 6: (0, 300, 500, 180, 20), 10: (0, 300, 300, 180, 20, 0, 200),
              11: (500, 300, 50, 0, 0, 150), 12: (0, 300, 500, 180, 20)}
GEAR_DRAWS = {5: (500, 400, 100, 0, 0), 7: (0, 300, 500, 180, 20), 9: (0, 300, 500, 180, 20), 10: (0, 0, 100, 30, 0)}


def draws(world):
    kinds = [heroes.card_id(1, first, kind, number) for number, people, kind, first, *_ in heroes.HEROES if people != "elder"]
    pieces = [gear.piece_id(family, quality) for family in range(len(gear.FAMILIES)) for quality in range(1, 6)]
    pools = [{"pools_id": quality, "itemtype": 0, "itemid": card, "rate": 10} for quality in range(1, 6) for card in kinds if card // 10000 % 10 == quality]
    pools += [{"pools_id": 6, "itemtype": 0, "itemid": card, "rate": rate} for food in (monsters.WISPS, monsters.HENS)
              for (card, *_), rate in zip(food, (60, 30, 8, 2, 1))]
    pools += [{"pools_id": 7, "itemtype": 0, "itemid": heroes.card_id(5, first, kind, number), "rate": {3: 30, 4: 10, 5: 2}[first]}
              for number, _, kind, first, *_ in heroes.GUESTS]
    pools += [{"pools_id": 10 + quality, "itemtype": 3, "itemid": piece, "rate": 10} for quality in range(1, 6) for piece in pieces if piece % 10 == quality]
    dates = [{"lottery_type": kind, "lottery_pool_id": first + quality, "rate": rate}
             for first, table in ((0, CARD_DRAWS), (10, GEAR_DRAWS)) for kind, rates in table.items() for quality, rate in enumerate(rates, 1) if rate]
    world.write_rows("lottery_date.xml", "lottery", dates)
    world.write_rows("lottery_pools.xml", "entry", pools)
    world.write_rows("lottery10_reward.xml", "reward", [
        {"id": thing, "type": kind, "count": count} for kind, thing, count in ((3, 0, 50000), (1, 0, 100), (2, items.FRAGMENT, 20), (2, rules.EVOLVE_STONES[4], 3), (5, 213105, 1))])


def arena(world):
    settings = {
        "mode": 0, "initial_rank": 1000, "max_rank": 5000, "attack_cd": 0, "be_attacked_cd": 600, "search_cd": 5, "battle_cd": 60, "need_item_id": items.SWORD,
        "need_item_max_count": rules.SWORDS, "need_token_count_fill_pvpsword": 20, "pvpsword_drop_limit": 20, "select_rule": 1, "pvp_item_buy_times_base": 3,
        "search_gold_base": rules.SEARCH_GOLD[0], "search_gold_level_multiply": rules.SEARCH_GOLD[1], "k": 32, "pvp_award_base": 500, "pvp_award_k1": 20, "pvp_award_k_win": 1.0, "pvp_award_k_lose": 0.3,
        "pvp_award_k_r": 0.3, "pvp_award_k_a": 100, "pvp_award_k_b": 0.5, "pvp_award_k_c": 1000, "pvp_award_blue_rate": 500, "pvp_award_purple_rate": 100,
        "pvp_award_orange_rate": 5, "season_start_date": FIRST_DAY, "pvp_season": 7, "pvp_season_kr": 1, "leagure_interval": 7 * 24}
    rows = [{"key": key, "value": value} for key, value in settings.items()]
    for key, steps in (("sword_token_add", ((1, 0), (2, 10), (4, 30), (8, 80))), ("pvp_season_token", ((1, 500), (2, 300), (4, 200), (11, 100), (51, 50), (201, 20))),
                       ("pvp_season_blue", ((1, 20), (4, 15), (11, 10), (51, 5), (201, 2))), ("pvp_season_train", ((1, 30), (4, 20), (11, 15), (51, 10), (201, 5)))):
        rows += [{"key": key, "rank": rank, "count": count} for rank, count in steps]
    world.write_rows("pvp.xml", "setting", rows)


def camp_war(world):
    settings = {
        "level_limit": 25, "start_time": 19, "ending_time": 21, "people_gap": 10, "tower_hp_param_KV": 1.0, "tower_hp_param_k1": 1.2, "tower_hp_param_a": 100.0,
        "tower_hp_param_b": 20.0, "tower_hp_param_c": 1000.0, "tower_attack_radix": 10.0, "revive_time": 60, "mai_huo": 10, "attack_time": 10, "winsteak_limit": 10,
        "get_honor_limit": 2000, "season_start_date": FIRST_DAY, "ch_velan": "Aurel", "ch_morro": "Noxen", "totality_win_honor_param_a": 1.5, "totality_lose_honor_param_a": 0.8,
        **{f"{name}_param_{part}": value for name in ("tower_winsteak_radix", "win_honor", "winsteak_honor") for part, value in (("a", 1.0), ("b", 0.5), ("c", 10.0), ("k1", 1.0))},
        "win_honor_param_KW": 1.0,
        **{f"broadcast_win{n}": f"%s won {n} battles in a row! Will nobody stop them?" for n in range(5, 11)}}
    rows = [{"key": key, "value": value} for key, value in settings.items()]
    rows += [{"key": key, "power": power, "value": honor * share} for key, share in (("win_honor", 2), ("lose_honor", 1))
             for power, honor in ((0, 5), (5000, 8), (20000, 12), (50000, 18), (100000, 25))]
    world.write_rows("ancient_ruins.xml", "setting", rows)


def small_tables(world):
    world.write_rows("exchange.xml", "recipe", [({"ex_id": 1}, [("card", {"type": kind, "configid": card, "num": count}) for kind, card, count in (
        (1, heroes.card_id(5, 5, 3, 405), 1), (2, heroes.card_id(5, 3, 1, 401), 3), (2, heroes.card_id(5, 3, 2, 402), 3),
        (2, heroes.card_id(5, 4, 3, 403), 1), (2, heroes.card_id(5, 4, 1, 404), 1))])])
    things, fragments, others = 1, 2, 3
    gifts = [(things, item, 2, quality) for item, quality in ((51, 1), (76, 1), (101, 1), (141, 1), *((rules.EVOLVE_STONES[quality], quality) for quality in range(1, 5)))]
    # Only fragments of blue and purple heroes: the pictures of others have the universal fragment's badge.
    gifts += [(fragments, heroes.card_id(1, first, kind, number), 1, first) for number, people, kind, first, *_ in heroes.HEROES
              if first in (3, 4) and people != "elder"]
    gifts += [(others, item, 1, quality) for item, quality in (*((book, 2) for book in rules.TRAIN_BOOKS.values()), (items.HORN, 3), (items.SWORD, 3))]
    world.write_rows("friend_gift.xml", "gift", [{"id": thing, "type": kind, "count": count, "quality": quality} for kind, thing, count, quality in gifts])
    # The album's bonuses by quality and type: life for strength, attack speed for agility, magic attack for wisdom.
    world.write_rows("tujian_plus.xml", "bonus", [
        {"quality": quality, "card_type": kind, "life_plus": 20 * quality if kind == 1 else 0, "gongsu_plus": quality if kind == 2 else 0,
         "fashang_plus": 4 * quality if kind == 3 else 0} for quality in range(1, 6) for kind in cards.ATTRIBUTES])
    ends = [stages.battle_id(map_id, stages.field_id(number, 6), 5) for number, (map_id, *_) in enumerate(stages.CHAPTERS, 1)]
    world.write_rows("social_config.xml", "event", [
        {"event_type": event, "trigger_value": rules.ints(values), "default_text": text, "frequence_type": 0, "frequence_offset": offset}
        for event, values, text, offset in (
            (0, (5,), "Look who has joined me: %s!", 0), (1, range(10, 121, 10), "I reached level %d. The dark is getting nervous.", 0),
            (2, [*range(10, 101, 10), *ends], "One step further towards the light! %s", 0),
            (3, (0,), "The lanterns are lit. Who comes along?", 86400), (4, (0,), "My gear has never been better.", 0))])


def news(world):
    gold, name = '<font color="#ffd24a">%s</font>', '<font color="#ffffff">%s</font>'
    text = ["ebt_lottery_card_template@" + f"{name} drew a hero %s: %s {gold}!", "ebt_lottery_card_text@%s drew a hero %s: %s %s!",
            "ebt_lottery_equip_template@" + f"{name} drew a piece of gear %s: %s {gold}!", "ebt_lottery_equip_text@%s drew a piece of gear %s: %s %s!",
            "ebt_evolve_etmplate@" + f"{name} evolved a hero: %s {gold}!", "ebt_evolve_text@%s evolved a hero: %s %s!",
            "ebt_broadcast_template@" + name, "ebt_broadcast_text@%s",
            "ebt_babel_tower_template@" + f'{name} climbed the Endless Stair: floor <font color="#ffd24a">%d</font>!', "ebt_babel_tower_text@%s climbed the Endless Stair: floor %d!"]
    (world.ASSETS / "config/announce.xml").write_text("\n".join([world.ORIGIN] + text) + "\n")


def honour_store(world):
    """The possible offers: kind (as in "drops.xml"), id, count, and the price in gold or honour."""
    hero, king = heroes.card_id(1, 3, 1, 14), heroes.card_id(1, 4, 1, 47)
    dawn = heroes.card_id(1, 5, 3, 48)
    goods = [(drops.CARD, 213104, 1, "gold", 15000), (drops.CARD, hero - 10000, 1, "honor", 400), (drops.CARD, hero, 1, "honor", 900), (drops.CARD, dawn, 1, "honor", 3500),
             (drops.ITEM, items.FRAGMENT, 1, "honor", 60), (drops.ITEM, king, 2, "honor", 150), (drops.ITEM, dawn, 1, "honor", 200),
             (drops.ITEM, rules.EVOLVE_STONES[1], 2, "gold", 8000), (drops.ITEM, rules.EVOLVE_STONES[3], 1, "honor", 120), (drops.ITEM, rules.EVOLVE_STONES[5], 1, "honor", 360),
             (drops.ITEM, items.HORN, 1, "gold", 5000), (drops.EQUIP, 13, 1, "honor", 250), (drops.EQUIP, 34, 1, "honor", 800), (drops.EQUIP, 45, 1, "honor", 2400),
             (drops.EQUIP, 22, 1, "gold", 12000)]
    world.write_rows("honor_store.xml", "goods", [{"kind": kind, "id": thing, "count": count, currency: price} for kind, thing, count, currency, price in goods])


def parcels(world):
    """The letters that a new player finds. Kinds of gifts: 1 gems, 2 items, 3 gold, 4 gear, 5 cards, 6 honour."""
    letters = [
        ("For your heroes", "Feed them, improve their skills, and let them evolve.", ((5, 213098, 3), (5, 213104, 1), (2, rules.EVOLVE_STONES[1], 4), (2, items.FRAGMENT, 5))),
        ("For your workshop", "A plan, two old swords and some ore. Take them now, and keep them until your heroes can wear gear, at level 28. Then you will know what to do.",
         ((4, 13 + gear.PLAN, 1), (4, 12, 2), (4, 201, 2), (2, items.MATERIALS["ore"][0], 8), (3, 0, 10000)))]
    world.write_rows("parcels.xml", "parcel", [({"title": title, "text": text}, [("gift", {"kind": kind, "id": thing, "count": count}) for kind, thing, count in gifts])
                                               for title, text, gifts in letters])


def offers(world):
    """The products for real money (type 1 is the month card), and the list of prices."""
    packs = [(60, 0.99), (300, 4.99), (980, 14.99), (1980, 29.99), (3280, 49.99), (6480, 99.99)]
    words = ["A handful to begin with", "Enough for a lucky night", "A purse full of draws", "Ten heroes at once", "A chest for a long campaign", "The treasure of a king"]
    products = [{"productIdentifier": "month_card", "type": 1, "name": "Monthly card", "localizedTitle": "300 gems now, 100 a day for 30 days", "price": 4.99, "GameCurrencyCount": 300}]
    products += [{"productIdentifier": f"gems_{gems}", "type": 0, "name": "Gems", "localizedTitle": text, "price": price,
                  "GameCurrencyCount": gems} for (gems, price), text in zip(packs, words)]
    (world.ASSETS / "config/product.json").write_text(json.dumps({"product": products}, indent=2) + "\n")
    world.write_rows("store.xml", "store", [{"id": number, "num": gems, "price": round(price)} for number, (gems, price) in enumerate(packs, 1)])


def write(world):
    for part in (activities, league, draws, arena, camp_war, small_tables, honour_store, parcels, news, offers):
        part(world)
