"""All items but the fragments of heroes."""

import rules

SWORD, HORN, FRAGMENT = 125, 127, 40

# Equipment materials: the plain one and the fine one of each kind.
MATERIALS = {"ore": (161, 191), "wood": (162, 192), "crystal": (163, 193), "leather": (164, 194), "cloth": (165, 195),
             "feather": (166, 196), "pearl": (167, 197), "scale": (168, 198)}
SCRAPS = range(171, 179)  # torn plans, one kind for each family of equipment
GEAR = "swords bows staffs armour cloaks boots charms shields".split()
INKS = {3: 181, 4: 182, 5: 183, 6: 184}  # by the plan's quality
RELICS = range(211, 217)  # dropped by the bosses of the six chapters

# The map's lands: key -> (place as texts name it, gear materials found there).
LANDS = {
    "wild": ("in the Greenwood", ("wood", "leather")), "hearth": ("in Embers and Ashes", ("ore",)), "tide": ("on the Pearl Isles", ("feather", "pearl", "scale")),
    "star": ("on the Road to Nimbel", ("crystal",)), "dusk": ("in the Hollow Court", ("cloth",)), "gloom": ("in the Long Night", ()),
}


def found(material):
    """The land where a material is found, as texts name it."""
    return next(place for place, lying in LANDS.values() if material in lying)


def beaten(boss, land):
    return f"A victory over {boss.replace('The', 'the')} {LANDS[land][0]}"


STONES = "Evolves {} heroes."
TOME = "Trains a hero's {}."
SKILL = f"Improves the skills of {{}} heroes, up to skill level {rules.LATER_SKILLS}."
LATER_SKILL = f"Improves the skills of {{}} heroes from skill level {rules.LATER_SKILLS} on."
GEAR_SKILL, LATER_GEAR_SKILL = (text.replace("{} heroes", "gear") for text in (SKILL, LATER_SKILL))
PLAN = "Enough torn plans make a whole one for {}."
INK = "Makes torn {} plans readable."


def relic(item):
    """The text on a relic's use. It names the same gear as the recipes in gear.py."""
    return f"Three of them go into red {' and '.join(GEAR[item - RELICS[0]::len(RELICS)])}."


# Id, name, silhouette, hue, quality, text on where it is found, text on its use.
ITEMS = [
    (rules.EVOLVE_STONES[1], "Pebble of Change", "rock", 0, 1, "Stages", STONES.format("white")),
    (rules.EVOLVE_STONES[2], "Mossy Stone of Change", "stone-pile", 95, 2, "Stages", STONES.format("green")),
    (rules.EVOLVE_STONES[3], "Tide Stone of Change", "floating-crystal", 200, 3, "Elite stages", STONES.format("blue")),
    (rules.EVOLVE_STONES[4], "Dusk Stone of Change", "crystal-cluster", 285, 4, "Elite stages and the Endless Stair", STONES.format("purple")),
    (rules.EVOLVE_STONES[5], "Sun Stone of Change", "crystal-shine", 35, 5, "The Endless Stair and the league", STONES.format("orange")),
    (rules.TRAIN_BOOKS["life"], "Book of Long Breakfasts", "book-cover", 5, 2, "The Book Hunt", TOME.format("life")),
    (rules.TRAIN_BOOKS["attack"], "Book of Short Answers", "book-aura", 30, 2, "The Book Hunt", TOME.format("attack")),
    (rules.TRAIN_BOOKS["magic_attack"], "Book of Loud Whispers", "spell-book", 262, 2, "The Book Hunt", TOME.format("magic")),
    (51, "Iron Filing", "metal-bar", 20, 1, "Stages, elite stages and the Endless Stair", SKILL.format("strength")),
    (52, "Ox Horn", "bull-horns", 25, 2, "Stages, elite stages and the Endless Stair", SKILL.format("strength")),
    (53, "Ember Coal", "ember-shot", 12, 3, "Stages, elite stages and the Endless Stair", SKILL.format("strength")),
    (54, "Smith's Oath", "anvil", 18, 4, "Elite stages and the Endless Stair", SKILL.format("strength")),
    (55, "Steel Heart", "metal-scales", 15, 2, "Later stages, later elite stages and the Endless Stair", LATER_SKILL.format("strength")),
    (56, "Giant's Tooth", "fangs", 28, 3, "Later stages, later elite stages and the Endless Stair", LATER_SKILL.format("strength")),
    (57, "Forge Flame", "fire-bowl", 14, 4, "Later elite stages and the Endless Stair", LATER_SKILL.format("strength")),
    (58, "Mountain's Word", "mountaintop", 22, 5, "The Endless Stair", LATER_SKILL.format("strength")),
    (76, "Soft Feather", "feather", 95, 1, "Stages, elite stages and the Endless Stair", SKILL.format("agility")),
    (77, "Fox Whisker", "fox-tail", 80, 2, "Stages, elite stages and the Endless Stair", SKILL.format("agility")),
    (78, "Wind Seed", "dandelion-flower", 110, 3, "Stages, elite stages and the Endless Stair", SKILL.format("agility")),
    (79, "Hunter's Oath", "broadhead-arrow", 100, 4, "Elite stages and the Endless Stair", SKILL.format("agility")),
    (80, "Falcon Plume", "spear-feather", 90, 2, "Later stages, later elite stages and the Endless Stair", LATER_SKILL.format("agility")),
    (81, "Cat's Ninth Life", "cat", 120, 3, "Later stages, later elite stages and the Endless Stair", LATER_SKILL.format("agility")),
    (82, "Bottled Storm", "bubbling-flask", 170, 4, "Later elite stages and the Endless Stair", LATER_SKILL.format("agility")),
    (83, "Shadow's Step", "footsteps", 130, 5, "The Endless Stair", LATER_SKILL.format("agility")),
    (101, "Ink Drop", "drop", 262, 1, "Stages, elite stages and the Endless Stair", SKILL.format("wisdom")),
    (102, "Owl Quill", "quill-ink", 255, 2, "Stages, elite stages and the Endless Stair", SKILL.format("wisdom")),
    (103, "Moon Water", "round-bottom-flask", 230, 3, "Stages, elite stages and the Endless Stair", SKILL.format("wisdom")),
    (104, "Sage's Oath", "scroll-quill", 270, 4, "Elite stages and the Endless Stair", SKILL.format("wisdom")),
    (105, "Glowing Ink", "potion-ball", 250, 2, "Later stages, later elite stages and the Endless Stair", LATER_SKILL.format("wisdom")),
    (106, "Comet Tail", "comet-spark", 240, 3, "Later stages, later elite stages and the Endless Stair", LATER_SKILL.format("wisdom")),
    (107, "Third Eye Glass", "crystal-eye", 280, 4, "Later elite stages and the Endless Stair", LATER_SKILL.format("wisdom")),
    (108, "Last Page", "secret-book", 290, 5, "The Endless Stair", LATER_SKILL.format("wisdom")),
    (SWORD, "Arena Sword", "crossed-swords", "steel", 3, "Stages, or the arena itself", "Each fight in the arena takes one."),
    (rules.FIRECRACKER, "Rocket", "firework-rocket", 350, 3, "Festival Night", "Brings a hero or a fine piece of gear. Light it under Events."),
    (HORN, "Town Horn", "hunting-horn", 42, 3, "Honour goods in the store, friends and VIP gifts", "Sends a chat message to the whole world."),
    (141, "Small Cog", "cog", 200, 1, "Stages, elite stages and the Endless Stair", GEAR_SKILL),
    (142, "Oil of Ease", "drink-me", 190, 2, "Stages, elite stages and the Endless Stair", GEAR_SKILL),
    (143, "Bright Rivet", "hammer-nails", 205, 3, "Stages, elite stages and the Endless Stair", GEAR_SKILL),
    (144, "Old Instructions", "tied-scroll", 215, 4, "Elite stages and the Endless Stair", GEAR_SKILL),
    (145, "Golden Cog", "gears", 45, 2, "Later stages, later elite stages and the Endless Stair", LATER_GEAR_SKILL),
    (146, "Singing Wire", "sewing-string", 50, 3, "Later stages, later elite stages and the Endless Stair", LATER_GEAR_SKILL),
    (147, "Spark in a Jar", "mason-jar", 55, 4, "Later elite stages and the Endless Stair", LATER_GEAR_SKILL),
    (148, "Missing Instructions", "scroll-unfurled", 40, 5, "The Endless Stair", LATER_GEAR_SKILL),
    (161, "Iron Ore", "ore", 20, 2, "Stages " + found("ore"), "Swords are made of it."),
    (162, "Good Stick", "wood-pile", 95, 2, "Stages " + found("wood"), "Bows are made of it."),
    (163, "Cloudy Crystal", "crystal-growth", 262, 2, "Stages " + found("crystal"), "Staffs need one at the top."),
    (164, "Thick Leather", "animal-hide", 30, 2, "Stages " + found("leather"), "Armour is made of it."),
    (165, "Plain Cloth", "rolled-cloth", 335, 2, "Stages " + found("cloth"), "Cloaks are made of it."),
    (166, "Grey Feather", "two-feathers", 190, 2, "Stages " + found("feather"), "Boots get lighter with it."),
    (167, "Small Pearl", "oyster-pearl", 320, 2, "Stages " + found("pearl"), "Charms are made of it."),
    (168, "Fish Scale", "fish-scales", 210, 2, "Stages " + found("scale"), "Shields are covered with them."),
    *((scrap, f"Torn {what} Plan", "scroll-unfurled", hue, 2, "Stages, elite stages and the Endless Stair", PLAN.format(many))
      for scrap, what, many, hue in zip(SCRAPS, "Sword Bow Staff Armour Cloak Boot Charm Shield".split(),
                                        GEAR,
                                        (12, 95, 262, 30, 335, 190, 320, 210))),
    (181, "Blue Ink", "round-potion", 210, 3, "Elite stages and the Endless Stair", INK.format("blue")),
    (182, "Purple Ink", "round-potion", 280, 4, "Elite stages and the Endless Stair", INK.format("purple")),
    (183, "Orange Ink", "round-potion", 30, 5, "The Endless Stair and the league", INK.format("orange")),
    (184, "Red Ink", "round-potion", 0, 6, "The top of the Endless Stair", INK.format("red")),
    (191, "Star Iron", "melting-metal", 20, 4, "Elite stages " + found("ore"), "Purple swords and better ones are made of it."),
    (192, "Talking Wood", "tree-branch", 95, 4, "Elite stages " + found("wood"), "Purple bows and better ones are made of it."),
    (193, "Clear Crystal", "cut-diamond", 262, 4, "Elite stages " + found("crystal"), "Purple staffs and better ones need it."),
    (194, "Dragon Leather", "animal-hide", 10, 4, "Elite stages " + found("leather"), "Purple armour and better is made of it."),
    (195, "Moon Silk", "swirl-string", 335, 4, "Elite stages " + found("cloth"), "Purple cloaks and better ones are made of it."),
    (196, "Phoenix Feather", "feathered-wing", 190, 4, "Elite stages " + found("feather"), "Purple boots and better ones are made of it."),
    (197, "Black Pearl", "mineral-pearls", 320, 4, "Elite stages " + found("pearl"), "Purple charms and better ones are made of it."),
    (198, "Dragon Scale", "dorsal-scales", 210, 4, "Elite stages " + found("scale"), "Purple shields and better ones are covered with them."),
    (211, "Thorn Crown", "crown-of-thorns", 105, 6, beaten("The Thorn King", "wild"), relic(211)),
    (212, "Szil's Last Thread", "spider-web", 280, 6, beaten("Mother Szil", "hearth"), relic(212)),
    (213, "Drowned Crown", "crenel-crown", 190, 6, beaten("The Drowned King", "tide"), relic(213)),
    (214, "Cracked Mirror", "mirror-mirror", 262, 6, beaten("Madam Mirror", "star"), relic(214)),
    (215, "Third Head's Tooth", "bestial-fangs", 10, 6, beaten("Triple Ruin", "dusk"), relic(215)),
    (216, "Splinter of the Long Night", "shard-sword", 225, 6, beaten("Nocthar", "gloom"), relic(216)),
]

PRICES = {SWORD: 20, HORN: 10, rules.FIRECRACKER: 50}
FRAGMENT_ROW = {"type": 2, "id": FRAGMENT, "icon": "item_40.png", "name": "Any Hero's Fragment",
                "source": "Breaking up heroes, and honour goods in the store", "description": "Stands in for a missing fragment of any hero you have met."}


def write(world):
    rows = [{"type": 1, "id": item, "price_token": PRICES.get(item, 0), "icon": f"item_{item}.png", "name": name,
             "source": source, "description": use} for item, name, _, _, _, source, use in ITEMS]
    world.write_section("item.xml", "items", "item", rows + [FRAGMENT_ROW])
    world.write_art("items.json", [{"id": item, "silhouette": silhouette, "hue": hue, "quality": quality, "name": name}
                                   for item, name, silhouette, hue, quality, _, _ in ITEMS]
                    + [{"id": FRAGMENT, "silhouette": "jigsaw-piece", "hue": 45, "quality": 4, "name": "Any Hero's Fragment"}])
    materials = [item for first in rules.SKILL_MATERIALS.values() for item in range(first, first + 8)]
    world.write_rows("material_price.xml", "price", [{"item": item, "price": (1, 2, 4, 8, 3, 6, 12, 24)[place % 8]}
                                                     for place, item in enumerate(materials)])
