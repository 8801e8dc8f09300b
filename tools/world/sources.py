"""Looks whether everything can be had, and whether it is found where its text says."""

import re
import xml.etree.ElementTree as tree

import items

CARD, ITEM, EQUIP = "card", "item", "piece of gear"
KINDS = {"0": CARD, "1": ITEM, "3": EQUIP}
NORMAL, ELITE, EVENT, TOWER = "0123"
LATER, EARLY = 40, 15  # levels of stages


def rows(folder, name):
    return tree.parse(folder / name).getroot().iter()


def pairs(kind, text):
    return {(kind, int(thing)) for thing, _ in re.findall(r"\(?(\d+),(\d+)\)?", text or "")}


class Places:
    """What is found where, by the words that texts use for the place."""

    def __init__(self, folder):
        self.found = {}
        lists = {}
        for row in rows(folder, "drops.xml"):
            if row.get("drop_type") in KINDS:
                lists.setdefault(row.get("drop_id"), set()).add((KINDS[row.get("drop_type")], int(row.get("drop_item"))))
        self.by_level(folder)
        self.by_place(folder, lists)
        # What the server gives: for broken heroes, and in the arena each day.
        self.add({(ITEM, 40)}, "breaking up cards")
        self.add({(ITEM, 125)}, "the arena itself")
        self.draws(folder)
        self.add({(KINDS[row.get("kind")], int(row.get("id"))) for row in rows(folder, "honor_store.xml") if row.get("kind")}, "honour goods in the store")
        self.add({(ITEM, int(row.get("id"))) for row in rows(folder, "friend_gift.xml") if row.get("id")}, "friends")
        for row in rows(folder, "compose.xml"):
            if row.get("compose_id"):
                self.add({(EQUIP, int(row.get("compose_id")))}, "made from a plan", "put together from torn plans")
        for row in rows(folder, "vip.xml"):
            self.add(pairs(ITEM, row.get("give_item")), "vip gifts")
        for row in rows(folder, "leagure_reward.xml"):
            self.add({(ITEM, int(one.split(",")[0])) for one in (row.get("item") or "").split(";") if one}, "the league")

    def add(self, things, *places):
        for place in places:
            self.found.setdefault(place.lower(), set()).update(things)

    def by_level(self, folder):
        for row in rows(folder, "battle_drops.xml"):
            kind, level = row.get("field_type"), int(row.get("field_level") or 0)
            things = pairs(ITEM, row.get("item")) | pairs(EQUIP, row.get("equip"))
            if int(row.get("sward_rate") or 0):
                things.add((ITEM, 125))
            if kind == NORMAL:
                self.add(things, "stages", *["later stages"][:level > LATER], *["early stages"][:level <= EARLY])
            elif kind == ELITE:
                self.add(things, "elite stages", *["later elite stages"][:level > LATER])
            elif kind == TOWER:
                self.add(things, "the endless stair")

    def by_place(self, folder, lists):
        names = {row.get("id"): row.get("name") for row in rows(folder, "card.xml")}
        lands = {f"map_{land}.xml": place for land, (place, _) in items.LANDS.items()}
        for land in tree.parse(folder / "battle.xml").getroot().iter("map"):
            where = lands.get(land.get("ccbiName"))
            for place, field in enumerate(land.iter("field")):
                for floor, battle in enumerate(field.iter("battle"), 1):
                    words = {NORMAL: ["stages", f"stages {where}"],
                             ELITE: ["elite stages", f"elite stages {where}", f"elite stages {where} ({'first four' if place < 4 else 'last two'} places)"],
                             EVENT: [field.get("name"), f"fragments from {field.get('name')}"],
                             TOWER: ["the endless stair", f"fragments from {land.get('name')}", *["the top of the endless stair"][:floor > 80]]}[battle.get("battle_type")]
                    for card in battle.iter("card"):
                        things = {thing for one in card.get("drop_id").split(",") for thing in lists.get(one, ())}
                        if int(card.get("id")) < 900000:  # may join the player himself
                            things.add((CARD, int(card.get("id"))))
                        self.add(things, names[card.get("id")], *words)

    def draws(self, folder):
        words = {"3": ["friend draws"], "4": ["gem draws"], "5": ["gear draws"], "9": ["gear draws", "draws of fine gear", "with luck from draws of fine gear"], "10": ["rockets"]}
        pools = {}
        for row in rows(folder, "lottery_pools.xml"):
            if row.get("itemid"):
                pools.setdefault(row.get("pools_id"), set()).add((KINDS[row.get("itemtype")], int(row.get("itemid"))))
        for row in rows(folder, "lottery_date.xml"):
            self.add(pools.get(row.get("lottery_pool_id"), set()), *words.get(row.get("lottery_type"), []))

    def everything(self):
        return set().union(*self.found.values())


    def named_in(self, text):
        """The places that a text names, one after the other; what it says else comes as it stands."""
        text = text.lower()
        while text:
            place = max((place for place in self.found if text.startswith(place)), key=len, default=text)
            yield place
            text = re.sub(r"^,?( and| or)? ", "", text[len(place):])


def missing(folder):
    """What nothing gives, and what isn't found where its text says."""
    places = Places(folder)
    found = places.everything()
    things = [(ITEM, int(row.get("id")), row.get("source")) for row in rows(folder, "item.xml") if row.get("id")]
    things += [(EQUIP, int(row.get("ID")), row.get("source")) for row in rows(folder, "equip.xml") if row.get("ID")]
    cards = {int(row.get("id")): row.get("comefrom") for row in rows(folder, "card.xml") if row.get("id")}
    for card, text in cards.items():
        is_first = card > 200000 and card < 300000 or card - 10000 not in cards  # a hero becomes the others
        if is_first and card < 900000:
            things.append((CARD, card, text))
    # Whoever has enough fragments has the hero, whose text tells of them too.
    fragments = {int(row.get("id")) for row in rows(folder, "CardCompose.xml") if row.get("id")}
    for kind, thing, text in things:
        either = {(kind, thing), (ITEM, thing) if thing in fragments else (kind, thing)}
        if not either & found:
            yield f"Nothing gives the {kind} {thing}."
        for place in places.named_in(text or ""):
            if not either & places.found.get(place, set()):
                yield f"The {kind} {thing} isn't found here: {place}"
