/*
 * Keeps track of the effects a battle has borrowed from the shared ZQPoolManager. The trigger
 * methods that play at a position go through BorrowEffect, which notes the instance in _lent, and
 * then through Play, which sets it up and starts it. ReturnEffect undoes the loan, and ReturnAll
 * does so for whatever is still out. SetClientLevelScene should come before the first loan, since
 * each effect is handed the scene known at that moment.
 */
using Brightoak.ZelPooling;

namespace Effects;

/// <summary>
/// Lends effects to a battle and takes them back. Definitions name effects by path; a path made for one character has the character's id
/// and a full stop before it.
/// </summary>
public sealed partial class EffectPool
{
    /// <summary>
    /// Filled in by ErrorFormat, with the id in place of {0}.
    /// </summary>
    private const string UnmappedText = "Global Effect {0} not in _mapGlobalEffectIdToPoolId map";

    /// <summary>
    /// An id missing here is treated differently by each user: GetVfxPath warns, FindPoolId logs an
    /// error, and the trigger by id and position tries the id's name as a path.
    /// </summary>
    private static readonly Dictionary<GlobalEffectId, string> s_mapGlobalEffectIdToPoolId = new()
    {
        [GlobalEffectId.CharacterDeath] = "GlobalCharacterEffects/Generic_DeathEffect",
        [GlobalEffectId.CharacterDazed] = "GlobalCharacterEffects/SlowSpeed_Effect",
        [GlobalEffectId.CharacterVulnerable] = "GlobalCharacterEffects/Vulnerable_Effect",
        [GlobalEffectId.CharacterHeal] = "SpellEffects/Heal/Heal_Character_Effect",
        [GlobalEffectId.CharacterFreeze] = "GlobalCharacterEffects/Freeze_Effect",
        [GlobalEffectId.CharacterEnraged] = "GlobalCharacterEffects/ExtraDamage_Effect",
        [GlobalEffectId.CharacterInvincible] = "GlobalCharacterEffects/Invincible_Effect",
        [GlobalEffectId.CharacterTaunted] = "GlobalCharacterEffects/Taunted_Debuff",
        [GlobalEffectId.CharacterAppear] = "GlobalFX/CharacterAppear",
        [GlobalEffectId.CharacterFrightened] = "GlobalCharacterEffects/Frightened_Enemy_FX",
        [GlobalEffectId.CharacterSlowed] = "GlobalCharacterEffects/Sludge_Spell_Char_FX",
        [GlobalEffectId.CharacterRevenge] = "GlobalCharacterEffects/Revenge_Spell_FX",
        [GlobalEffectId.CharacterTeleport] = "GlobalCharacterEffects/Teleport_Effect",
        [GlobalEffectId.CharacterPassiveBonusTrigger] = "GlobalCharacterEffects/Reactive_Ability_FX",
        [GlobalEffectId.CharacterAbilityReady] = "GlobalCharacterEffects/Ability_Ready_FX",
        [GlobalEffectId.CharacterWeakened] = "GlobalCharacterEffects/Weakened_Effect",
        [GlobalEffectId.CharacterStunned] = "GlobalCharacterEffects/Stunned_Effect",
        [GlobalEffectId.CharacterChilled] = "GlobalCharacterEffects/Chilled_Char_FX",
        [GlobalEffectId.CharacterHealingCurse] = "GlobalCharacterEffects/Cursed_Character_Effect",
        [GlobalEffectId.CharacterVampirism] = "GlobalCharacterEffects/Vampirism_CharacterBuff_FX",
        [GlobalEffectId.CharacterInvincibleBuilding] = "GlobalCharacterEffects/Invincible_Building_Effect",
        [GlobalEffectId.CharacterFortitude] = "Fortitude_Character_FX",
        [GlobalEffectId.CharacterTrapped] = "Trapped_Character_FX",
        [GlobalEffectId.CharacterHealDebuffs] = "HealDebuffs_FX",
        [GlobalEffectId.CharacterHeroSoulGlow] = "HeroSoul_Glow_FX",
        [GlobalEffectId.CharacterGhostTargeted] = "Cursed_Char_FX",
        [GlobalEffectId.CharacterSummonCurse] = "BoneCurse_Character_Effect",
        [GlobalEffectId.CharacterFrailty] = "Frailty_Character_FX",
        [GlobalEffectId.UiDragSpell] = "UIEffects/UI_DragSpellUiEffect",
        [GlobalEffectId.UiSpecialAbilityTarget] = "UIEffects/UI_DragAbilityEffect",
        [GlobalEffectId.UiSpecialAbilityTargetCone] = "UIEffects/UI_DragAbilityEffect_Cone",
        [GlobalEffectId.UiSpecialAbilityTargetDirection] = "UIEffects/UI_DragAbilityEffect_Direction",
        [GlobalEffectId.UiDragSpellRect] = "UIEffects/UI_DragSpellRectUiEffect",
        [GlobalEffectId.UiDragAxeSweep] = "UIEffects/UI_DragAxeSweepAbility",
        [GlobalEffectId.UiSpecialAbilityTargetRect] = "UIEffects/UI_DragAbilityEffect_Rect",
        [GlobalEffectId.UISpecialAbilityWideTarget] = "UIEffects/UI_DragAbilityEffectWide",
        [GlobalEffectId.UiBossTargetIndicator] = "GlobalCharacterEffects/BossTarget_FX",
        [GlobalEffectId.UISpecialAbilityBladedFans] = "UIEffects/UI_DragBladedFansAbility",
        [GlobalEffectId.UiSpecialAbilityPath] = "UIEffects/UI_DragPathEffect",
    };

    private readonly Transform _defaultEffectPool;
    /// <summary>
    /// Holds an effect from BorrowEffect until ReturnEffect. Instances taken with GetPooledEffect
    /// never enter it, so ReturnAll doesn't reach them.
    /// </summary>
    private readonly HashSet<RootVfx> _lent = [];
    /// <summary>
    /// Null until SetClientLevelScene is called; effects lent before that get null.
    /// </summary>
    private ClientLevelScene? _clientScene;

    /// <param name="defaultEffectPool">Holds effects that nothing else holds.</param>
    public EffectPool(Transform defaultEffectPool) => _defaultEffectPool = defaultEffectPool;

    public Transform DefaultEffectPool => _defaultEffectPool;

    internal IReadOnlyCollection<RootVfx> Lent => _lent;

    public void SetClientLevelScene(ClientLevelScene scene) => _clientScene = scene;

    /// <summary>Drops the character's id from the path of an effect.</summary>
    public static string GetPoolId(string effectId)
    {
        // Only a single full stop marks a character's id: "Knight.Slash/Hit" becomes "Slash/Hit",
        // while "Slash/Hit" and "a.b.c" stay whole.
        var stop = effectId.IndexOf('.');
        return stop >= 0 && effectId.IndexOf('.', stop + 1) < 0 ? effectId[(stop + 1)..] : effectId;
    }

    public void PreloadGlobalEffects()
    {
        foreach (var poolId in s_mapGlobalEffectIdToPoolId.Values)
            ZQPoolManager.Preload(poolId);
    }

    /// <summary>Creates instances ahead of use.</summary>
    public void AddPredictedUsage(string fullEffectId, int count) => ZQPoolManager.Preload(GetPoolId(fullEffectId), null, count);

    /// <summary>
    /// The id is joined on only to be dropped again by GetPoolId. If effectId has a full stop of
    /// its own, there are two and the whole text becomes the path.
    /// </summary>
    public void AddPredictedUsage(string charId, string effectId, int count) => AddPredictedUsage($"{charId}.{effectId}", count);

    /// <summary>
    /// Takes the path as it stands, so a character's id has to be removed with GetPoolId first.
    /// Without a pool manager the answer is false.
    /// </summary>
    public bool HasEffect(string effectId) => ZQPoolManager.Instance?.HasPooling(effectId) ?? false;

    public string? GetVfxPath(GlobalEffectId id)
    {
        if (s_mapGlobalEffectIdToPoolId.TryGetValue(id, out var poolId))
            return poolId;
        Log.EffectPool.Warning($"Unable to find GlobalEffect with id {id}");
        return null;
    }

    /// <summary>Returns an instance from the pool, not yet playing.</summary>
    public RootVfx? GetPooledEffect(string fullPoolId) => ZQPoolManager.Get<RootVfx>(fullPoolId);

    /// <summary>A stopped effect for the caller to play. It comes back by itself when it stops.</summary>
    public RootVfx? BorrowEffect(string effectId)
    {
        if (GetPooledEffect(GetPoolId(effectId)) is not { } vfx)
            return null;
        // Stops before Lend ties the effect to this pool: a lent effect comes back when it stops,
        // and this one is only going out.
        vfx.Stop();
        vfx.Lend(this, _clientScene);
        _lent.Add(vfx);
        return vfx;
    }

    /// <summary>
    /// Gives null for an id without a path, after FindPoolId has logged the error.
    /// </summary>
    public RootVfx? BorrowEffect(GlobalEffectId effectId) => FindPoolId(effectId) is { } poolId ? BorrowEffect(poolId) : null;

    /// <summary>
    /// The zero direction makes Play leave the effect's direction alone.
    /// </summary>
    public RootVfx? TriggerEffect(string effectId, Vec2 pos, float diameter) => TriggerEffectInternal(effectId, pos, Vec2.Zero, diameter);

    /// <summary>An id without a path of its own is looked for under its name.</summary>
    public RootVfx? TriggerEffect(GlobalEffectId effectId, Vec2 pos, float diameter) =>
        TriggerEffect(s_mapGlobalEffectIdToPoolId.GetValueOrDefault(effectId) ?? effectId.ToString(), pos, diameter);

    /// <summary>Plays the effect at a local position under a parent.</summary>
    public RootVfx? TriggerEffect(string effectId, Transform? parent, Vec2 pos, Vec2 dir, float diameter)
    {
        if (BorrowEffect(effectId) is not { } vfx)
            return null;
        // Comes before Play, so that the position counts within the parent. If the parent is gone,
        // the effect still plays, under whatever holds it now.
        if (Exists(parent))
            vfx.Transform.SetParent(parent, false);
        return Play(vfx, pos, dir, diameter);
    }

    /// <summary>
    /// Only the path is taken from the setup; its attachment settings have no say here, as there is
    /// no character.
    /// </summary>
    public RootVfx? TriggerEffect(Vec2 effectPos, VfxSetupDef vfxSetupDef, Vec2 dir) =>
        TriggerEffectInternal(vfxSetupDef.Vfx, effectPos, dir, -1);

    public RootVfx? TriggerEffectInternal(string effectId, Vec2 position, Vec2 dir, float diameter) =>
        BorrowEffect(effectId) is { } vfx ? Play(vfx, position, dir, diameter) : null;

    /// <summary>For effects that have stopped.</summary>
    public void ReturnEffect(RootVfx vfx)
    {
        // The loan is wiped out on both sides, here and in the effect, before the instance is
        // released, since the next borrower may get the same one.
        _lent.Remove(vfx);
        vfx.ForgetPool();
        vfx.Object.SetActive(false);
        ZQPoolManager.Release(vfx.Object);
    }

    /// <summary>Ends every effect that is still out. The pools outlive the battle, so a looping one would play on in the next.</summary>
    public void ReturnAll()
    {
        // Goes through a copy, because stopping an effect can return it and so change _lent during
        // the loop.
        foreach (var vfx in _lent.ToArray())
        {
            if (Exists(vfx))
                vfx.Stop();
            // Stop may already have brought the effect back. Checking _lent again keeps it from
            // being released twice, and returns by hand those that haven't come back.
            if (_lent.Contains(vfx) && Exists(vfx))
                ReturnEffect(vfx);
        }
        // Drops what is left: effects that were destroyed while on loan and can't go back to a
        // pool.
        _lent.Clear();
    }

    /// <summary>
    /// Size and direction are set before the effect starts, so that it begins with them. A zero
    /// vector points nowhere and means that the caller wants no direction.
    /// </summary>
    private static RootVfx Play(RootVfx vfx, Vec2 pos, Vec2 dir, float diameter)
    {
        vfx.SetDiameter(diameter);
        if (dir != Vec2.Zero)
            vfx.SetDirection(dir);
        vfx.Play(pos);
        return vfx;
    }

    /// <summary>
    /// For callers that can't go on without a path: null tells them to give up, and the error is
    /// already logged.
    /// </summary>
    private static string? FindPoolId(GlobalEffectId effectId)
    {
        if (s_mapGlobalEffectIdToPoolId.TryGetValue(effectId, out var poolId))
            return poolId;
        Log.EffectPool.ErrorFormat(UnmappedText, effectId);
        return null;
    }
}
