"""Equipment, the plans for it, and the recipes of both."""

import items
import rules
import skills

# Family: name, hue, attributes (as a share of a hero's own growth), group (a hero can wear only one piece of each group
# above 0), school of its skills, material.
FAMILIES = [
    ("sword", 12, {"attack": .3, "strength": .12}, 1, "blade", "ore"),
    ("bow", 95, {"attack": .3, "agile": .2, "advance": .1}, 1, "hunt", "wood"),
    ("staff", 262, {"magic_attack": .3, "wisdom": .12}, 1, "star", "crystal"),
    ("armour", 30, {"life": .25, "defend": .25}, 2, "shield", "leather"),
    ("cloak", 335, {"life": .1, "magic_defend": .35}, 3, "shadow", "cloth"),
    ("boots", 190, {"attackspeed": .4, "agile": .12, "advance": .2}, 4, "storm", "feather"),
    ("charm", 320, {"magic_attack": .12, "life": .12, "hp_recover": .3}, 0, "light", "pearl"),
    ("shield", 210, {"defend": .35, "magic_defend": .15}, 5, "stone", "scale"),
]

# Six pieces of each family, from white to red: name, silhouette, description.
PIECES = {
    "sword": [
        ("Kitchen Knife", "plain-dagger", "Sharp enough for cheese and small villains."),
        ("Squire's Sword", "broadsword", "Borrowed. Politely not returned."),
        ("Corva's Answer", "shining-sword", "Whatever the question was."),
        ("Rune Sword", "rune-sword", "The runes say: this side towards the enemy."),
        ("Dawnbreaker", "winged-sword", "Morning comes earlier to those who wear it."),
        ("The Lantern's Edge", "relic-blade", "Ground from a splinter of the Lantern. It still remembers the light.")],
    "bow": [
        ("String and Stick", "bow-string", "Some assembly required."),
        ("Hunter's Bow", "pocket-bow", "Feeds a family, frightens a wolf."),
        ("Thorn Bow", "bow-arrow", "Cut from a hedge that never let anybody through."),
        ("Crow's Crossbow", "crossbow", "Caws when it is loaded. Nobody knows why."),
        ("Storm Bow", "lightning-bow", "The arrows arrive before the noise."),
        ("Moonstring", "high-shot", "Strung with one long, cold night.")],
    "staff": [
        ("Walking Stick", "wood-stick", "Magic, if you believe the man who sold it."),
        ("Crooked Wand", "fairy-wand", "Aims slightly to the left."),
        ("Tide Staff", "wizard-staff", "Wet at one end, twice a day."),
        ("Crescent Staff", "crescent-staff", "Hums when the moon looks."),
        ("Crystal Sceptre", "crystal-wand", "Grows a new facet for every spell."),
        ("Staff of First Light", "orb-wand", "Older than the word for old.")],
    "armour": [
        ("Patched Vest", "leather-vest", "More patch than vest by now."),
        ("Leather Coat", "leather-armor", "Smells of cow and courage."),
        ("Chain Shirt", "chain-mail", "Forty thousand rings. One is missing."),
        ("Scale Mail", "scale-mail", "The dragon was told it was a haircut."),
        ("Aldermar's Plate", "breastplate", "The king's own. Taken in a little at the sides."),
        ("Heart of the Mountain", "heart-armor", "It beats, very slowly.")],
    "cloak": [
        ("Grandma's Blanket", "rolled-cloth", "Keeps out the cold and most arguments."),
        ("Travel Cloak", "cloak", "Has seen more of the world than you."),
        ("Orrin's Robe", "robe", "The pockets are larger on Tuesdays."),
        ("Wing Cloak", "wing-cloak", "Not for flying. Please read the label."),
        ("Cape of Dusk", "vampire-cape", "Wear it and leave before anybody says goodbye."),
        ("Mantle of Stars", "cape-armor", "Lined with a quiet corner of the sky.")],
    "boots": [
        ("Wooden Clogs", "wooden-clogs", "The enemy will hear you coming and worry."),
        ("Old Boots", "boots", "The left one knows the way home."),
        ("Bear Boots", "fur-boot", "Warm. The bear wants them back."),
        ("Skylark Sandals", "wingfoot", "Touch the ground out of habit."),
        ("Flicker's Spares", "running-shoe", "Only worn for a second. Worn out, though."),
        ("Seven-League Boots", "walking-boot", "Mind the first step.")],
    "charm": [
        ("Shell on a String", "primitive-necklace", "Hold it to your ear: it says good luck."),
        ("Feather Charm", "feather-necklace", "Shed by a heron who had a good day."),
        ("Pearl Necklace", "pearl-necklace", "Eleven oysters were very surprised."),
        ("Emerald Pendant", "emerald-necklace", "Green with envy of the other stones."),
        ("Heart of the Sea", "heart-necklace", "Pulls gently towards the coast."),
        ("Ember of the Lantern", "gem-pendant", "Still warm. Always will be.")],
    "shield": [
        ("Pot Lid", "round-shield", "Dinner is served behind it."),
        ("Wooden Shield", "viking-shield", "Already has an arrow in it, so that's done."),
        ("Checked Shield", "checked-shield", "Every square has stopped something."),
        ("Griffin Shield", "griffin-shield", "The griffin blinks when you don't look."),
        ("Dragon Shield", "dragon-shield", "Fireproof, as the previous owner proved."),
        ("Shield of the Long Day", "rosa-shield", "The sun set behind it once, and came back.")],
}

# Fodder for other equipment: id, name, silhouette, quality, experience, description. The game's code uses the ids.
WHETSTONES = [(201, "Whetstone", "stone-block", 2, 500, "Feed it to a blade, a boot or a bow. They all like it."),
              (202, "Star Whetstone", "star-altar", 4, 10000, "Sharpens things that were never blunt.")]

LEVELS = {1: 20, 2: 30, 3: 40, 4: 50, 5: 60, 6: 80}
PER_LEVEL = {"strength": 2, "agile": 2, "wisdom": 2, "attack": 20, "advance": 1, "attackspeed": 1, "life": 160,
             "defend": 10, "magic_attack": 20, "magic_defend": 10, "hp_recover": 20}
SOURCES = {1: "Early stages", 2: "Stages", 3: "Elite stages and gear draws", 4: "Draws of fine gear, or made from a plan",
           5: "Made from a plan, or with luck from draws of fine gear", 6: "Made from a plan"}
PLAN = 10000  # the id of a plan is the id of its piece plus this number


def experience(level):
    """The experience that a new piece needs to rise above a level. Feeding it five pieces of the same quality gives a
    good part of any level."""
    return sum(round(step + 20 * (step / 19) ** 3.4) * 20 for step in range(1, level + 1))


def piece_id(family, quality):
    return 10 * (family + 1) + quality


def row(piece, name, quality, icon, desc, source, *, stats=None, kind=1, mutex=0, experience=0, becomes="", skill=""):
    values = {"ID": piece, "quality": quality, "type": kind, "name": name, "sell_gold": 40 * 3 ** (quality - 1), "icon": icon,
              "extra_exp": experience, "mutex_num": mutex, "skill_id": skill or "0", "upgradeFor": becomes, "source": source, "desc": desc}
    for stat, per_level in PER_LEVEL.items():
        growth = per_level * (stats or {}).get(stat, 0) * rules.quality_strength(quality)
        values[stat] = round(10 * growth, 2)
        values[stat + "_growth"] = round(growth, 3)
    return values


def all_gear():
    """The rows of equip.xml and the pictures."""
    rows, pictures = [], []

    def add(piece, silhouette, hue, quality, name, *rest, **more):
        rows.append(row(piece, name, quality, f"equip_{piece}.png", *rest, **more))
        pictures.append({"id": piece, "silhouette": silhouette, "hue": hue, "quality": quality, "name": name})

    for number, (family, hue, stats, mutex, school, _) in enumerate(FAMILIES):
        for quality, (name, silhouette, tale) in enumerate(PIECES[family], 1):
            piece = piece_id(number, quality)
            known = [str(skills.skill_id(school, place)) for place in range(1, min(quality, 5) - 1)]  # gear below blue has no skills
            add(piece, silhouette, hue, quality, name, tale, SOURCES[quality], stats=stats, mutex=mutex,
                becomes=f"{PIECES[family][quality][0]}: it takes two of these and a plan." if 2 <= quality < 6 else "", skill=",".join(known))
    for number, (family, hue, *_) in enumerate(FAMILIES):
        for quality in range(3, 7):
            name = PIECES[family][quality - 1][0]
            add(piece_id(number, quality) + PLAN, "tied-scroll", hue, quality, f"Plan: {name}",
                "Tells you how to make it. The last page is a recipe for soup.", "Made from torn plans", kind=2)
    for piece, name, silhouette, quality, experience, tale in WHETSTONES:
        add(piece, silhouette, 200, quality, name, tale, "Stages" if quality < 4 else "Elite stages", experience=experience)
    return rows, pictures


def recipe(compose_id, parts):
    values = {"compose_id": compose_id}
    for slot in range(1, 7):
        count, part, kind = parts[slot - 1] if slot <= len(parts) else (0, 0, 0)
        values.update({f"component{slot}_amount": count, f"component{slot}_id": part, f"component{slot}_type": kind})
    return values


def recipes():
    plan, equip, item = 1, 2, 3
    pieces, plans = [], []
    for number, (_, _, _, _, _, material) in enumerate(FAMILIES):
        for quality in range(3, 7):
            piece = piece_id(number, quality)
            parts = [(1, piece + PLAN, plan), (2, piece - 1, equip), (4 * (quality - 1), items.MATERIALS[material][0], item)]
            if quality > 3:
                parts.append((4 * (quality - 3), items.MATERIALS[material][1], item))
            if quality == 6:
                parts.append((3, items.RELICS[number % len(items.RELICS)], item))
            pieces.append(recipe(piece, parts))
            plans.append(recipe(piece + PLAN, [(5 * (quality - 1), items.SCRAPS[number], item), (quality, items.INKS[quality], item)]))
    return pieces + plans


def write(world):
    rows, pictures = all_gear()
    world.write_rows("equip.xml", "equip", rows)
    world.write_art("equipment.json", pictures)
    world.write_rows("equipLevel.xml", "level", [{"lv": level, "base_up_exp": experience(level)} for level in range(1, 91)])
    world.write_rows("equipQuality.xml", "quality", [
        {"Quality": quality, "Maxlevel": highest, "EvolveExpBase": (40, 100, 300, 1000, 3000, 6000)[quality - 1],
         "EvolveCostBase": (10, 20, 40, 80, 160, 250)[quality - 1], "composecost": 1000 * 3 ** (quality - 1)} for quality, highest in LEVELS.items()])
    world.write_rows("equipGlobal.xml", "setting", [
        {"key": key, "value": value} for key, value in (
            ("EvolvePlayerLevel", 1), ("EquipBagSize", 50), ("EquipBagBuyCount", 5), ("EquipBagBuyMaxTime", 30),
            ("EquipBagBuyNeedToken", rules.ints(range(20, 320, 10))), ("EquipExpRatio", 0.8))])
    world.write_rows("compose.xml", "recipe", recipes())
