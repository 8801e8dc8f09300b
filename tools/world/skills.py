"""The skills and buffs of the sample world. Fifteen schools, four skills each: white, green, blue, purple."""

# Buffs: key -> (id, good 1 or bad 2, the name that a battle shows, silhouette, hue).
# Their effects are explained at `e_BuffId` in share/include/SkillRecords.h.
BUFFS = {
    "burn": (1, 2, "Burning", "flame", 18),
    "poison": (2, 2, "Poisoned", "poison-bottle", 130),
    "bleed": (3, 2, "Bleeding", "drop", 355),
    "freeze": (4, 2, "Frozen", "ice-cube", 195),
    "stun": (5, 2, "Stunned", "knocked-out-stars", 50),
    "silence": (6, 2, "Silenced", "silenced", 280),
    "weaken": (7, 2, "Weakened", "broken-bone", 30),
    "crack": (8, 2, "Cracked", "cracked-shield", 25),
    "slow": (9, 2, "Slowed", "snail", 190),
    "blind": (10, 2, "Blinded", "blindfold", 310),
    "curse": (11, 2, "Cursed", "broken-heart", 335),
    "hex": (12, 2, "Hexed", "pentacle", 262),
    "frog": (13, 2, "Frogged", None, 0),
    "might": (101, 1, "Mighty", "biceps", 18),
    "guard": (102, 1, "Guarded", "shield", 210),
    "haste": (103, 1, "Hasty", "wingfoot", 225),
    "regrowth": (104, 1, "Regrowing", "sprout", 100),
    "barrier": (105, 1, "Shielded", "glass-ball", 195),
    "keen": (106, 1, "Keen", "bullseye", 95),
    "nimble": (107, 1, "Nimble", "feather", 170),
    "stealth": (108, 1, "Hidden", None, 0),
    "thorns": (109, 1, "Thorny", "spiked-shoulder-armor", 80),
    "ward": (110, 1, "Warded", "magic-shield", 240),
    "focus": (111, 1, "Focused", "third-eye", 262),
    "drain": (112, 1, "Thirsty", "fangs", 345),
}

# Schools: key -> (number, hue, silhouette in flight, silhouette of the hit, motion of the cast, effect type: 1 the
# attacker moves to the target, 5 a missile, 6 a beam).
SCHOOLS = {
    "flame": (1, 18, "fire-tail", "flame", "rise", 5),
    "blade": (2, 42, "quick-slash", "crossed-slashes", "flash", 1),
    "shield": (3, 210, "shield-impact", "vibrating-shield", "ring", 1),
    "hunt": (4, 95, "broadhead-arrow", "striking-arrows", "flash", 5),
    "shadow": (5, 290, "thrown-daggers", "claw-slashes", "smoke", 1),
    "tide": (6, 190, "water-drop", "water-splash", "rise", 5),
    "frost": (7, 200, "ice-spear", "snowflake-2", "snow", 5),
    "storm": (8, 225, "lightning-arc", "lightning-tree", "flash", 6),
    "light": (9, 50, "sun", "sunbeams", "rise", 5),
    "wild": (10, 80, "paw-front", "triple-claws", "leaves", 1),
    "venom": (11, 130, "acid-blob", "poison-cloud", "smoke", 5),
    "stone": (12, 30, "rock", "falling-rocks", "dust", 5),
    "star": (13, 262, "comet-spark", "beveled-star", "ring", 6),
    "grave": (14, 335, "ghost", "evil-hand", "smoke", 5),
    "revel": (15, 320, "musical-notes", "firework-rocket", "confetti", 5),
}

# How a skill picks its targets; the numbers are those of `e_SkillTarget` and `e_SelfTarget`.
NONE, NEAREST, RANDOM, ALL, WEAKEST, STRONGEST, BACK = range(7)
SELF = 1
# The kind of attack; the numbers are those of `e_AttackType`.
NO_ATTACK, MAGIC, BLADE, HEAL = range(4)


class Skill:
    """attack: per cent of the caster's attack (at level 1, increase for each level), divided among all targets.
    param: the skill's second number. `param_mean` says what it is for: with 1 it is the part of the damage, in per
    cent, that heals the caster (see `e_ParamMean`).
    buffs: (key, rounds, strength at level 1, increase for each level, chance in per cent). If the text mentions no
    chance, it has to be 100."""

    def __init__(self, name, icon, desc, *, start=1, every=3, hits=BLADE, attack=(0, 0), enemy=NONE, count=0,
                 own=NONE, own_count=0, buffs=(), debuffs=(), param=(0, 0), param_mean=0, area=None, shape=None):
        self.__dict__.update(locals())


PASSIVE = dict(start=0, every=0, hits=NO_ATTACK)

SKILLS = {
    "flame": [
        Skill("Ember Strike", "flaming-claw", "Hits the nearest foe for <attack>% and sets it alight: <debuff_1_param> damage a round, for <debuff_1_rounds> rounds.",
              hits=MAGIC, attack=(152, 3), enemy=NEAREST, debuffs=[("burn", 2, 10, .5, 100)]),
        Skill("Warm Hearth", "campfire", "Three friends regain <buff_1_param> of their life a round, for <buff_1_rounds> rounds.",
              start=2, every=4, hits=NO_ATTACK, own=RANDOM, own_count=3, buffs=[("regrowth", 3, 4, .2, 100)]),
        Skill("Wall of Fire", "firewall", "Burns the whole front row for <attack>% in all, and each may keep burning (<debuff_1_trigger>).",
              start=2, every=4, hits=MAGIC, attack=(310, 6), area="1,2,3", debuffs=[("burn", 2, 8, .4, 50)]),
        Skill("Sunfall", "burning-meteor", "A piece of the sun lands on all foes: <attack>% damage in all, and each may burn (<debuff_1_trigger>).",
              start=3, every=5, hits=MAGIC, attack=(460, 9), enemy=ALL, debuffs=[("burn", 3, 15, .6, 60)]),
    ],
    "blade": [
        Skill("Clean Cut", "saber-slash", "One good stroke for <attack>% damage.", attack=(160, 4), enemy=NEAREST),
        Skill("Battle Cry", "sonic-shout", "The whole team's plain blows land <buff_1_param> harder for <buff_1_rounds> rounds.",
              start=1, every=5, hits=NO_ATTACK, own=ALL, buffs=[("might", 2, 12, .6, 100)]),
        Skill("Whirlwind", "spinning-sword", "Spins through the nearest foe and all beside it for <attack>% in all.",
              start=2, every=4, attack=(297, 6), shape="(0,0)(0,-1)(0,1)(-1,0)(1,0)"),
        Skill("Thousand Cuts", "atomic-slashes", "Far too many cuts for one foe: <attack>% damage.",
              start=3, every=5, attack=(355, 8), enemy=STRONGEST),
    ],
    "shield": [
        Skill("Shield Bash", "shield-bash", "Hits for <attack>% with a <debuff_1_trigger> chance to stun.",
              attack=(122, 3), enemy=NEAREST, debuffs=[("stun", 1, 0, 0, 30)]),
        Skill("Hold the Line", "roman-shield", "The whole team takes <buff_1_param> less damage for <buff_1_rounds> rounds.",
              start=1, every=5, hits=NO_ATTACK, own=ALL, buffs=[("guard", 2, 9, .3, 100)]),
        Skill("Iron Skin", "metal-scales", "Always on: takes <buff_1_param> less damage.", **PASSIVE, own=SELF,
              buffs=[("guard", 99, 10, .6, 100)]),
        Skill("Last Wall", "defensive-wall", "A barrier worth <buff_1_param> of their life stands before every friend.",
              start=2, every=5, hits=NO_ATTACK, own=ALL, buffs=[("barrier", 3, 12, .5, 100)]),
    ],
    "hunt": [
        Skill("Sure Shot", "bullseye", "Finds the weakest foe for <attack>% damage.", attack=(132, 3), enemy=WEAKEST),
        Skill("Hunter's Eye", "hunter-eyes", "Sees the gap in every armour: <buff_1_param> more of all hits are critical for <buff_1_rounds> rounds.",
              start=1, every=4, hits=NO_ATTACK, own=SELF, buffs=[("keen", 3, 48, 1.8, 100)]),
        Skill("Arrow Rain", "arrow-cluster", "Three foes get an arrow each, for <attack>% in all.",
              start=2, every=4, attack=(315, 6), enemy=RANDOM, count=3),
        Skill("Heartseeker", "heart-wings", "One arrow, straight to the weakest heart: <attack>% damage, and it may bleed (<debuff_1_trigger>).",
              start=3, every=5, attack=(265, 11.5), enemy=WEAKEST, debuffs=[("bleed", 2, 12, .5, 60)]),
    ],
    "shadow": [
        Skill("Backstab", "backstab", "Slips past the front row and hits for <attack>%.", attack=(222, 5), enemy=BACK),
        Skill("Vanish", "cloak-dagger", "Cannot be found for a round, and <buff_2_param> more of all hits are critical for <buff_2_rounds> rounds.",
              start=2, every=5, hits=NO_ATTACK, own=SELF, buffs=[("stealth", 1, 0, 0, 100), ("keen", 3, 60, 1.3, 100)]),
        Skill("Second Shadow", "two-shadows", "Always on: dodges <buff_1_param> more of all attacks.", **PASSIVE, own=SELF,
              buffs=[("nimble", 99, 10, .5, 100)]),
        Skill("Midnight Dance", "thrown-daggers", "Four foes wake up with a dagger each: <attack>% damage in all, and each may bleed (<debuff_1_trigger>).",
              start=3, every=5, attack=(305, 11.5), enemy=RANDOM, count=4, debuffs=[("bleed", 2, 10, .5, 50)]),
    ],
    "tide": [
        Skill("Splash", "water-splash", "Soaks two foes for <attack>% damage in all.", hits=MAGIC, attack=(260, 5), enemy=RANDOM, count=2),
        Skill("Calm Waters", "droplets", "The weakest friend is healed for <attack>%.",
              start=1, every=3, hits=HEAL, attack=(84, 4), own=WEAKEST),
        Skill("Undertow", "at-sea", "Drags the back row about for <attack>% in all, and slows it by <debuff_1_param>.",
              start=2, every=4, hits=MAGIC, attack=(435, 7), area="7,8,9", debuffs=[("slow", 2, 20, .6, 100)]),
        Skill("Great Wave", "big-wave", "Washes over all foes for <attack>% in all, and slows them by <debuff_1_param>.",
              start=3, every=5, hits=MAGIC, attack=(350, 11), enemy=ALL, debuffs=[("slow", 2, 25, .8, 100)]),
    ],
    "frost": [
        Skill("Icicle", "ice-spear", "Cold and pointed: <attack>% damage, <debuff_1_trigger> chance to freeze.",
              hits=MAGIC, attack=(125, 3), enemy=NEAREST, debuffs=[("freeze", 1, 0, 0, 20)]),
        Skill("Cold Shoulder", "snowflake-1", "A strong foe takes <attack>%, and loses <debuff_1_param> of its attack for <debuff_1_rounds> rounds.",
              start=2, every=4, hits=MAGIC, attack=(120, 3), enemy=STRONGEST, debuffs=[("weaken", 2, 20, .7, 100)]),
        Skill("Hoarfrost", "ice-shield", "Always on: <buff_1_param> more defence against magic.", **PASSIVE, own=SELF,
              buffs=[("ward", 99, 14, .7, 100)]),
        Skill("Deep Winter", "icebergs", "Snow on all foes: <attack>% damage in all, and each may freeze (<debuff_1_trigger>).",
              start=3, every=6, hits=MAGIC, attack=(220, 9), enemy=ALL, debuffs=[("freeze", 1, 0, 0, 35)]),
    ],
    "storm": [
        Skill("Spark", "lightning-arc", "A small bolt with big plans: <attack>% damage.", hits=MAGIC, attack=(205, 4), enemy=RANDOM, count=1),
        Skill("Tailwind", "wind-slap", "The whole team acts <buff_1_param> faster for <buff_1_rounds> rounds.",
              start=1, every=5, hits=NO_ATTACK, own=ALL, buffs=[("haste", 3, 13, 1, 100)]),
        Skill("Chain Lightning", "chain-lightning", "Jumps between four foes for <attack>% in all.",
              start=2, every=4, hits=MAGIC, attack=(360, 7), enemy=RANDOM, count=4),
        Skill("Eye of the Storm", "lightning-storm", "Calm for friends, not for foes: <attack>% damage to all of them together.",
              start=3, every=5, hits=MAGIC, attack=(430, 10), enemy=ALL),
    ],
    "light": [
        Skill("Gentle Light", "healing", "Heals the weakest friend for <attack>%.", hits=HEAL, attack=(70, 2.5), own=WEAKEST),
        Skill("Morning Song", "sunrise", "The whole team regains <buff_1_param> of its life a round, for <buff_1_rounds> rounds.",
              start=1, every=5, hits=NO_ATTACK, own=ALL, buffs=[("regrowth", 3, 4, .15, 100)]),
        Skill("Clear Mind", "enlightenment", "Always on: blows and spells are <buff_1_param> stronger.", **PASSIVE, own=SELF,
              buffs=[("focus", 99, 10, .6, 100), ("might", 99, 10, .6, 100)]),
        Skill("New Dawn", "sun-radiations", "Heals all friends for <attack>% in all, and wards them for <buff_1_rounds> rounds.",
              start=3, every=5, hits=HEAL, attack=(270, 8), own=ALL, buffs=[("ward", 2, 20, .8, 100)]),
    ],
    "wild": [
        Skill("Bite", "bestial-fangs", "Bites for <attack>%. It keeps bleeding for <debuff_1_rounds> rounds.",
              attack=(135, 3), enemy=NEAREST, debuffs=[("bleed", 2, 8, .4, 100)]),
        Skill("Thick Fur", "fur-shirt", "Attackers take back <buff_1_param> of the damage that they do, for <buff_1_rounds> rounds.",
              start=1, every=4, hits=NO_ATTACK, own=SELF, buffs=[("thorns", 3, 27, 1.7, 100)]),
        Skill("Pack Hunt", "wolf-head", "Three foes are chased for <attack>% damage in all, and each may bleed (<debuff_1_trigger>).",
              start=2, every=4, attack=(330, 6), enemy=RANDOM, count=3, debuffs=[("bleed", 2, 6, .3, 40)]),
        Skill("Great Bear", "bear-head", "Roars at all foes for <attack>% in all, and strikes <buff_1_param> harder for <buff_1_rounds> rounds.",
              start=2, every=6, attack=(275, 8), enemy=ALL, own=SELF, buffs=[("might", 3, 25, .8, 100)]),
    ],
    "venom": [
        Skill("Sting", "wasp-sting", "A prick for <attack>%, then poison: <debuff_1_param> damage a round, for <debuff_1_rounds> rounds.",
              attack=(158, 3), enemy=NEAREST, debuffs=[("poison", 3, 12, .5, 100)]),
        Skill("Bitter Brew", "potion-ball", "Hits two foes for <attack>% in all, then poison: <debuff_1_param> damage a round, for <debuff_1_rounds> rounds.",
              start=2, every=4, hits=MAGIC, attack=(155, 4), enemy=RANDOM, count=2, debuffs=[("poison", 3, 16, .6, 100)]),
        Skill("Thin Blood", "drop", "Hits three foes for <attack>% in all. They heal <debuff_1_param> less for <debuff_1_rounds> rounds.",
              start=2, every=4, hits=MAGIC, attack=(280, 6), enemy=RANDOM, count=3, debuffs=[("curse", 3, 40, 1, 100)]),
        Skill("Black Garden", "poison-cloud", "Everything blooms at once: <attack>% damage to all foes together, and strong poison.",
              start=3, every=5, hits=MAGIC, attack=(300, 8), enemy=ALL, debuffs=[("poison", 3, 22, .8, 100)]),
    ],
    "stone": [
        Skill("Rock Throw", "rock", "What it says: <attack>% damage.", attack=(202, 4), enemy=STRONGEST),
        Skill("Stone Coat", "stone-block", "Wears a barrier worth <buff_1_param> of its own life.",
              start=1, every=4, hits=NO_ATTACK, own=SELF, buffs=[("barrier", 3, 15, 1.1, 100)]),
        Skill("Landslide", "falling-rocks", "Rolls down a whole column for <attack>% in all, and cracks armour by <debuff_1_param>.",
              start=2, every=4, attack=(310, 6), shape="(0,0)(1,0)(2,0)", debuffs=[("crack", 2, 20, .6, 100)]),
        Skill("Mountain's Weight", "mountains", "All foes carry it for a moment: <attack>% damage in all, and each may be stunned (<debuff_1_trigger>).",
              start=3, every=6, attack=(205, 9), enemy=ALL, debuffs=[("stun", 1, 0, 0, 30)]),
    ],
    "star": [
        Skill("Star Dart", "beveled-star", "Small, bright and sharp: <attack>% damage to a strong foe.", hits=MAGIC, attack=(218, 4), enemy=STRONGEST),
        Skill("Bright Idea", "idea", "All friends' spells are <buff_1_param> stronger for <buff_1_rounds> rounds.",
              start=1, every=5, hits=NO_ATTACK, own=ALL, buffs=[("focus", 2, 16, .15, 100)]),
        Skill("Gravity Well", "star-swirl", "Pulls foes together for <attack>% in all, and lowers their resistance by <debuff_1_param>.",
              start=2, every=4, hits=MAGIC, attack=(278, 6), shape="(0,0)(0,-1)(0,1)(-1,0)(1,0)", debuffs=[("hex", 2, 20, .6, 100)]),
        Skill("Falling Star", "falling-star", "Make a wish for somebody else: <attack>% damage.",
              start=3, every=5, hits=MAGIC, attack=(370, 8), enemy=STRONGEST),
    ],
    "grave": [
        Skill("Cold Hand", "evil-hand", "Hits for <attack>% and keeps <param>% of it as life.",
              hits=MAGIC, attack=(160, 3), enemy=NEAREST, param=(30, .7), param_mean=1),
        Skill("Old Grudge", "tombstone", "Hits two foes for <attack>% in all, weakens them by <debuff_2_param>, and may silence them (<debuff_1_trigger>).",
              start=2, every=5, hits=MAGIC, attack=(115, 3), enemy=RANDOM, count=2, debuffs=[("silence", 1, 0, 0, 60), ("weaken", 2, 15, .5, 100)]),
        Skill("Borrowed Time", "empty-hourglass", "Always on: <buff_1_param> of all damage done comes back as life.", **PASSIVE, own=SELF,
              buffs=[("drain", 99, 8, .4, 100)]),
        Skill("Open Graves", "graveyard", "The neighbours help: <attack>% damage to all foes together, <param>% of it kept as life.",
              start=3, every=5, hits=MAGIC, attack=(375, 9), enemy=ALL, param=(20, .6), param_mean=1),
    ],
    "revel": [
        Skill("Pie in the Face", "pie-slice", "<attack>% damage, and <debuff_1_param> more of the foe's attacks miss.",
              attack=(120, 3), enemy=RANDOM, count=1, debuffs=[("blind", 2, 20, .7, 100)]),
        Skill("Merry Tune", "musical-notes", "Four friends' plain blows land <buff_1_param> harder, and they dodge more for <buff_1_rounds> rounds.",
              start=1, every=5, hits=NO_ATTACK, own=RANDOM, own_count=4, buffs=[("might", 2, 7, .3, 100), ("nimble", 2, 5, .2, 100)]),
        Skill("Frog Kiss", "frog", "A strong foe takes <attack>%, and may spend <debuff_1_rounds> rounds as a frog (<debuff_1_trigger>).",
              start=2, every=6, hits=MAGIC, attack=(140, 3), enemy=STRONGEST, debuffs=[("frog", 2, 0, 0, 65)]),
        Skill("Grand Finale", "firework-rocket", "A rocket for every foe, aimed at nobody: <attack>% damage in all, and each may be blinded (<debuff_1_trigger>).",
              start=3, every=5, hits=MAGIC, attack=(295, 11), enemy=RANDOM, count=5, debuffs=[("blind", 1, 30, .8, 50)]),
    ],
}

# Normal attacks: key -> (id in the effect tables, school whose animations they use).
NORMAL_ATTACKS = {"sword": (10001, "blade"), "arrow": (10002, "hunt"), "claw": (10003, "wild"), "fire": (10004, "flame"),
                  "water": (10005, "tide"), "magic": (10006, "star"), "bolt": (10007, "storm"), "hammer": (10008, "stone"),
                  "shade": (10009, "grave"), "sting": (10010, "venom"), "fist": (10011, "shield"), "light": (10012, "light")}


def skill_id(school, quality):
    """The id of a school's skill. Quality 1 is white: the first skill of school 4 is 141."""
    return 100 + 10 * SCHOOLS[school][0] + quality
