/*
 * Supplies the distances and factors shared by combat code, and the tests on bit sets of side
 * effects and teams. The team lookups work in two steps: ExpandToTrueTeam uses IsTeamInMask to
 * find the player slot that holds the given bits, and a mask then keeps the heroes, enemies or
 * spells of that slot. Any single bit of a slot is therefore enough as input. The effect table is
 * keyed by single side effects, so a combined value has to be split into its bits before it is
 * looked up.
 */
using Effects;

/// <summary>The formulas, masks and tables of combat. Everything is single precision and free of state.</summary>
public static partial class CombatMaths
{
    public const string RENDERING_LAYER_DEATH = "Dead Characters";
    public const string RENDERING_LAYER_CHARACTER = "Characters";
    public const string RENDERING_LAYER_JUMP = "Jump Characters";

    // World units.
    public const float TOUCH_RADIUS = 30;
    public const float COMBAT_STANCE_RANGE = 600;
    public const float TARGET_DETECTION_RANGE = 800;
    public const float TARGET_SELECTION_RANGE = 100;
    public const float TARGET_SELECTION_WIDTH = 200;
    public const float TARGET_VERIFICATION_RANGE = 1000;
    public const float STRAY_FROM_HOLD_POSITION_DISTANCE = 800;
    /// <summary>
    /// A large but finite number: its square, 4e10, still fits a float, which that of
    /// float.MaxValue does not.
    /// </summary>
    public const float INFINITE_RANGE = 200000;
    public const float DEFAULT_AREA_SIZE = 80;

    /// <summary>
    /// The four factors form two pairs of reciprocals: 1 / 1.3 is about 0.769 and 1 / 1.15 about
    /// 0.870. A bonus and its opposite cancel out when multiplied, so change both of a pair
    /// together.
    /// </summary>
    public const float ElementalStrongPresencePct = 1.3f;
    public const float ElementalEnhancedPresencePct = 1.15f;
    public const float ElementalDiminishedPresencePct = 0.86956525f;
    public const float ElementalWeakPresencePct = 0.7692308f;
    public const int ElementalEnhancementStrong = 3;
    public const int ElementalEnhancementSuperior = 6;

    /// <summary>The effect shown while a side effect lasts. Not every side effect has one.</summary>
    public static readonly IReadOnlyDictionary<SideEffectId, GlobalEffectId> SideEffectVfxMap = new Dictionary<SideEffectId, GlobalEffectId>
    {
        [SideEffectId.Vulnerable] = GlobalEffectId.CharacterVulnerable,
        [SideEffectId.Dazed] = GlobalEffectId.CharacterDazed,
        [SideEffectId.Frozen] = GlobalEffectId.CharacterFreeze,
        [SideEffectId.Enraged] = GlobalEffectId.CharacterEnraged,
        [SideEffectId.Protected] = GlobalEffectId.CharacterInvincible,
        [SideEffectId.Taunted] = GlobalEffectId.CharacterTaunted,
        [SideEffectId.Frightened] = GlobalEffectId.CharacterFrightened,
        [SideEffectId.Slowed] = GlobalEffectId.CharacterSlowed,
        [SideEffectId.Revenge] = GlobalEffectId.CharacterRevenge,
        [SideEffectId.Weakened] = GlobalEffectId.CharacterWeakened,
        [SideEffectId.Stunned] = GlobalEffectId.CharacterStunned,
        [SideEffectId.Chilled] = GlobalEffectId.CharacterChilled,
        [SideEffectId.HealingCurse] = GlobalEffectId.CharacterHealingCurse,
        [SideEffectId.Vampirism] = GlobalEffectId.CharacterVampirism,
        [SideEffectId.Fortitude] = GlobalEffectId.CharacterFortitude,
        [SideEffectId.Trapped] = GlobalEffectId.CharacterTrapped,
        [SideEffectId.HealDebuffs] = GlobalEffectId.CharacterHealDebuffs,
        [SideEffectId.SummonCurse] = GlobalEffectId.CharacterSummonCurse,
        [SideEffectId.Frailty] = GlobalEffectId.CharacterFrailty,
    };

    /// <summary>Whether the two share any bit.</summary>
    public static bool SideEffectsAreInMask(SideEffectId sideEffects, SideEffectId mask) => (sideEffects & mask) != 0;

    /// <summary>Whether no bit of the team lies outside the mask. No team at all lies in every mask.</summary>
    public static bool IsTeamInMask(TeamId team, TeamId mask) => (team & ~mask) == 0;

    /// <summary>Widens bits of one player slot to the whole slot. Anything else stays as it is.</summary>
    public static TeamId ExpandToTrueTeam(TeamId team)
    {
        // HeroesC with SpellsC lies wholly in the third slot and becomes AllPlayerC, which adds
        // EnemiesC.
        ReadOnlySpan<TeamId> slots =
        [
            TeamId.AllPlayerA,
            TeamId.AllPlayerB,
            TeamId.AllPlayerC,
            TeamId.AllPlayerD,
            TeamId.AllPlayerE,
            TeamId.AllPlayerF,
        ];
        foreach (var slot in slots)
        {
            // All given bits must lie in the slot, not just some. A test for any shared bit would
            // widen a mix of two players to the first one.
            if (IsTeamInMask(team, slot))
                return slot;
        }
        // Reached by the plain Enemies bit, by mixes of several slots such as HeroesA with
        // HeroesB, and by Everyone.
        return team;
    }

    /// <summary>
    /// Expanding first lets any bit of the player serve: SpellsB gives HeroesB. Without it the mask
    /// would leave nothing of a spell's team. The plain Enemies bit gives None.
    /// </summary>
    public static TeamId GetAlliedHeroTeam(TeamId playerTeam) => ExpandToTrueTeam(playerTeam) & TeamId.AllHeroes;

    /// <summary>
    /// The plain Enemies bit passes through here, since it is part of AllEnemies.
    /// </summary>
    public static TeamId GetAlliedEnemyTeam(TeamId playerTeam) => ExpandToTrueTeam(playerTeam) & TeamId.AllEnemies;

    public static TeamId GetSpellTeamFromPlayer(TeamId playerTeam) => ExpandToTrueTeam(playerTeam) & TeamId.AllSpells;

    /// <summary>
    /// Takes the first entry as it stands, so the order of the array matters. An empty array gives
    /// None, but a null one throws.
    /// </summary>
    public static TeamId FirstValidTeam(TeamId[] teams) => teams.Length > 0 ? teams[0] : TeamId.None;

    /// <summary>
    /// Draws one circle per area category around the same centre, as a scale to compare sizes with.
    /// The table holds diameters, hence the half: the largest, 2500, is drawn with a radius of
    /// 1250.
    /// </summary>
    public static void DebugDrawAreas(Vec2 center)
    {
        foreach (var diameter in AREAS.Values)
            DebugTools.DrawCircle(center, diameter / 2, DebugTools.grey70);
    }
}
