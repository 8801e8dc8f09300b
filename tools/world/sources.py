"""Writes the texts on how to get each hero. Checks that every thing has a source, and is found where its text says."""

import re
import xml.etree.ElementTree as tree

import cards
import items
import rules

CARD, ITEM, EQUIP = "card", "item", "piece of gear"
KINDS = {"0": CARD, "1": ITEM, "3": EQUIP}
NORMAL, ELITE, EVENT, TOWER = "0123"
LATER, EARLY = 40, 15  # texts call stages above level 40 "later", and those up to level 15 "early"
HALVES = "(first four places)", "(last two places)"  # parts of a land with different elite drops
# Sources of heroes, and of their fragments, other than the map.
WAYS = "friend draws", "gem draws", "rockets", "the tavern", "honour goods", "gifts for gems", "the card exchange"
FRAGMENT_WAYS = "the Endless Stair", "Festival Night", "friends", "the arena", "honour goods"


def rows(folder, name):
    return tree.parse(folder / name).getroot().iter()


def pairs(kind, text):
    return {(kind, int(thing)) for thing, _ in re.findall(r"\(?(\d+),(\d+)\)?", text or "")}


def listed(words):
    *first, last = words
    comma = "," if any(" and " in word for word in words) else ""
    return f"{', '.join(first)}{comma} and {last}" if first else last


class Places:
    """Reads from all tables what is found where. Places are named as in the texts. `names`: card id -> name."""

    def __init__(self, folder, names):
        self.found = {}
        self.names = names
        lists = {}
        for row in rows(folder, "drops.xml"):
            if row.get("drop_type") in KINDS:
                lists.setdefault(row.get("drop_id"), set()).add((KINDS[row.get("drop_type")], int(row.get("drop_item"))))
        self.by_level(folder)
        self.by_place(folder, lists)
        # Given by the server without a table: universal fragments for heroes broken up, and the arena's daily swords.
        self.add({(ITEM, 40)}, "breaking up heroes")
        self.add({(ITEM, 125)}, "the arena itself")
        self.draws(folder)
        # A team defeated in the arena drops a fragment of one of its heroes.
        self.add({(ITEM, int(row.get("id"))) for row in rows(folder, "CardCompose.xml") if (row.get("id") or "").startswith("1")}, "the arena")
        # The tavern's guests are blue and purple heroes.
        self.add({(CARD, card) for card in names if card // 10000 in (13, 14) and card not in rules.NEVER_DRAWN}, "the tavern")
        self.add({(KINDS[row.get("kind")], int(row.get("id"))) for row in rows(folder, "honor_store.xml") if row.get("kind")}, "honour goods", "honour goods in the store")
        self.add({(ITEM, int(row.get("id"))) for row in rows(folder, "friend_gift.xml") if row.get("id")}, "friends")
        for row in rows(folder, "compose.xml"):
            if row.get("compose_id"):
                self.add({(EQUIP, int(row.get("compose_id")))}, "made from a plan", "made from torn plans")
        for row in rows(folder, "vip.xml"):
            self.add(pairs(ITEM, row.get("give_item")), "vip gifts")
        self.add({(CARD, int(row.get("configid"))) for row in rows(folder, "exchange.xml") if row.get("type") == "1"}, "the card exchange")
        for row in rows(folder, "Activity.xml"):
            self.add(pairs(CARD, row.get("card")), "gifts for gems")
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
        lands = {f"map_{land}.xml": place for land, (place, _) in items.LANDS.items()}
        for land in tree.parse(folder / "battle.xml").getroot().iter("map"):
            where = lands.get(land.get("ccbiName"))
            for place, field in enumerate(land.iter("field")):
                for floor, battle in enumerate(field.iter("battle"), 1):
                    words = {NORMAL: ["stages", f"stages {where}"],
                             ELITE: ["elite stages", f"elite stages {where}", f"elite stages {where} {HALVES[place >= 4]}"],
                             EVENT: [field.get("name"), f"fragments from {field.get('name')}"],
                             TOWER: ["the endless stair", f"fragments from {land.get('name')}", *["the top of the endless stair"][:floor > 80]]}[battle.get("battle_type")]
                    for card in battle.iter("card"):
                        things = {thing for one in card.get("drop_id").split(",") for thing in lists.get(one, ())}
                        if int(card.get("id")) < 900000:  # the monster's own card may drop
                            things.add((CARD, int(card.get("id"))))
                        self.add(things, f"a victory over {self.names[int(card.get('id'))]} {where}", *words)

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

    def holds(self, place, thing):
        return thing in self.found.get(place.lower(), ())

    def on_map(self, thing):
        """The places on the map where a thing is found."""
        for land in (place for place, _ in items.LANDS.values()):
            if self.holds(f"stages {land}", thing):
                yield f"stages {land}"
            halves = [half for half in HALVES if self.holds(f"elite stages {land} {half}", thing)]
            if halves:
                yield f"elite stages {land}" + (f" {halves[0]}" if len(halves) == 1 else "")

    def of_hero(self, card):
        """The text on how to get a hero: first the sources of his card, then those of his fragments."""
        before = card - 10000  # the same hero, a quality lower
        ways = [f"evolving the {cards.QUALITY_NAMES[before // 10000 % 10]} {self.names[before].removeprefix('The ')}"] if before in self.names else []
        ways += [way for way in WAYS if self.holds(way, (CARD, card))]
        fragments = [*self.on_map((ITEM, card)), *(way for way in FRAGMENT_WAYS if self.holds(way, (ITEM, card)))]
        parts = [start + listed(places) for start, places in (("", ways), ("fragments: ", fragments)) if places]
        return ". ".join(part[0].upper() + part[1:] for part in parts)

    def named_in(self, text):
        """Yields the places that a text names. From the first unknown word on, yields the rest of the text."""
        text = text.lower()
        while text:
            place = max((place for place in self.found if text.startswith(place)), key=len, default=text)
            yield place
            text = re.sub(r"^,?( and| or)? ", "", text[len(place):])


def missing(folder, places):
    """Yields a message for each thing that has no source, or isn't found where its text says."""
    found = places.everything()
    things = [(ITEM, int(row.get("id")), row.get("source")) for row in rows(folder, "item.xml") if row.get("id")]
    things += [(EQUIP, int(row.get("ID")), row.get("source")) for row in rows(folder, "equip.xml") if row.get("ID")]
    for row in rows(folder, "card.xml"):
        card, text = int(row.get("id") or 0), row.get("comefrom")
        if card // 100000 == 2:
            things.append((CARD, card, text))
        elif card and text in ("", "Fragments: the arena"):  # the arena alone is no source: rivals have to get a hero first
            yield f"Nothing gives the {CARD} {card}."
    for kind, thing, text in things:
        if (kind, thing) not in found:
            yield f"Nothing gives the {kind} {thing}."
        for place in places.named_in(text or ""):
            if (kind, thing) not in places.found.get(place, ()):
                yield f"The {kind} {thing} isn't found here: {place}"
