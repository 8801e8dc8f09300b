"""Looks whether everything can be had: what no table gives has no place in the world."""

import re
import xml.etree.ElementTree as tree

CARD, ITEM, EQUIP = "card", "item", "piece of gear"


def rows(folder, name):
    return tree.parse(folder / name).getroot().iter()


def given(folder):
    """(kind, id) of all that some table gives."""
    def pairs(kind, text):
        return {(kind, int(thing)) for thing, _ in re.findall(r"\(?(\d+),(\d+)\)?", text or "")}

    found = {(ITEM, 40), (ITEM, 125)}  # from cards that are broken up, and from the arena
    for row in rows(folder, "battle_drops.xml"):
        found |= pairs(ITEM, row.get("item")) | pairs(EQUIP, row.get("equip"))
    found |= {({"0": CARD, "1": ITEM, "3": EQUIP}[row.get("drop_type")], int(row.get("drop_item"))) for row in rows(folder, "drops.xml") if row.get("drop_type")}
    found |= {({"0": CARD, "1": ITEM, "3": EQUIP}[row.get("kind")], int(row.get("id"))) for row in rows(folder, "honor_store.xml") if row.get("kind")}
    found |= {(CARD if row.get("itemtype") == "0" else EQUIP, int(row.get("itemid"))) for row in rows(folder, "lottery_pools.xml") if row.get("itemid")}
    found |= {(ITEM, int(row.get("id"))) for row in rows(folder, "friend_gift.xml") if row.get("id")}
    found |= {(EQUIP, int(row.get("compose_id"))) for row in rows(folder, "compose.xml") if row.get("compose_id")}
    for row in rows(folder, "vip.xml"):
        found |= pairs(ITEM, row.get("give_item"))
    for row in rows(folder, "battle.xml"):  # some drop themselves
        found |= {(CARD, int(row.get("id")))} if row.get("position") and row.get("id") < "900000" else set()
    # Whoever has enough fragments has the hero.
    return found | {(CARD, int(row.get("id"))) for row in rows(folder, "CardCompose.xml") if (ITEM, int(row.get("id") or 0)) in found}


def missing(folder):
    found = given(folder)
    for row in rows(folder, "item.xml"):
        if row.get("id") and (ITEM, int(row.get("id"))) not in found:
            yield ITEM, int(row.get("id"))
    for row in rows(folder, "equip.xml"):
        if row.get("ID") and (EQUIP, int(row.get("ID"))) not in found:
            yield EQUIP, int(row.get("ID"))
    cards = {int(row.get("id")) for row in rows(folder, "card.xml") if row.get("id")}
    for card in sorted(cards):
        is_first = card > 200000 and card < 300000 or card - 10000 not in cards  # a hero becomes the others
        if is_first and card < 900000 and (CARD, card) not in found:
            yield CARD, card
