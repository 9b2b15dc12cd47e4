using System.Diagnostics.CodeAnalysis;
using GameplayQuery;
using Network;
using static AimFilterDef;
using static PlayerGo;

/// <summary>The powers of a player's heroes: their charge, and the commands that use them.</summary>
public sealed class HeroPowersComponent(PlayerGo player) : PlayerComponentBase(player)
{
    /// <summary>A share of the area's length, with room for rounding.</summary>
    private const float FullLength = 0.99f;

    // Heroes and recall. Each side counts its own recalls.
    private float _heroChargeSpeed;

    /// <summary>Whether the tutorial lets this hero use its special ability.</summary>
    public bool CanUseSpecial(CharacterGo character) =>
        _player.LevelTutorial.State.HeroAbilitiesAllowed
        && (_player.LevelTutorial.State.ForcedHeroAbility is not { } step || step.HeroId == character.TypeId);

    /// <summary>Fires a hero's special ability. With the empty aim, aim assist picks the target.</summary>
    public void HandlePortraitClick(CharacterGo hero, AimResult aimResultOverride)
    {
        _player.AssertIsClient();
        if (!CanUseSpecial(hero) || !GetPortraitClickCmd(hero, aimResultOverride, out var command))
            return;
        SendSpecialAbility(hero, command);
        hero.Analytics.SpecialsAutoAimed++;
    }

    /// <summary>Builds the command for a tap on a portrait. Without a target there is none, unless the tutorial insists.</summary>
    public bool GetPortraitClickCmd(CharacterGo hero, AimResult aimResultOverride, [NotNullWhen(true)] out CommandBuilder? builder)
    {
        var aim = aimResultOverride;
        if (aim.IsNone() && hero.SpecialAbility is { AimAssist: not null } ability)
        {
            var onScreen = _player
                .LevelScene.Registry.QueryAllCharacters()
                .Living()
                .AddSpatialFilter(new RectFilter(_player.CameraRectForAutoPlay))
                .Bake()
                .Protect();
            Targeting.DoAimAssist(hero, ability, 0, ref aim, true, null, onScreen, false);
        }
        builder = aim.IsValid() || _player.LevelTutorial.State.ForcedHeroAbility is not null ? BuildSpecialAbilityCmd(hero, aim) : null;
        return builder is not null;
    }

    /// <summary>Builds the command for an ability that was dragged to a position, if it can be aimed there.</summary>
    public bool GetSpecialAbilityUseCmd(CharacterGo hero, Vec2 worldPos, [NotNullWhen(true)] out CommandBuilder? builder)
    {
        builder = GetSpecialAbilityAimResult(hero, worldPos, out var aim) ? BuildSpecialAbilityCmd(hero, aim) : null;
        return builder is not null;
    }

    public bool GetSpecialAbilityAimResult(CharacterGo hero, Vec2 worldPos, out AimResult aim)
    {
        aim = AimResult.NoneResults;
        if (hero.SpecialAbility is { } ability)
            Targeting.GetManualAim(hero, ability, worldPos, ref aim, true);
        return aim.IsValid();
    }

    public void HandlePortraitClickRevive(CharacterGo hero)
    {
        _player.AssertIsClient();
        if (_player.GameMode.Resurrections is not { } resurrections || !hero.IsDead() || !resurrections.CanHeroRevive(hero.SyncedObjectId))
            return;
        _player.BuildCommand(CmdReviveHero).WriteSyncedObjectId(hero.SyncedObjectId).Send();
        resurrections.SetHeroReviving(hero.SyncedObjectId);
    }

    /// <summary>Sets the charge per second that every living hero gains on top of its own.</summary>
    public void SetHeroChargeSpeed(float value)
    {
        _player.AssertIsServer();
        _heroChargeSpeed = value;
        Log.Player.Log($"Hero charge speed for player SID {_player.SyncedObjectId} is now {value}");
    }

    public void GiveHeroCharge(float value)
    {
        AddHeroCharge(value);
        Log.Player.Log($"Give hero charge for player SID {_player.SyncedObjectId} of {value}");
    }

    public void GiveHeroHealth(float fraction)
    {
        foreach (var hero in _player.Squad.Members)
        {
            if (Exists(hero) && !hero.IsDead())
                hero.ReceiveHealing(hero.MaxHitpoints * fraction, SyncedObjectId.Invalid, Combat.PowerTags.None, "External GiveHeroHealth");
        }
    }

    private void AddHeroCharge(float charge)
    {
        foreach (var entry in _player.Squad.Entries)
        {
            if (Exists(entry.Hero) && !entry.Hero.IsDead())
                entry.Hero.AddCharge(charge);
        }
    }

    private CommandBuilder BuildSpecialAbilityCmd(CharacterGo hero, AimResult aim)
    {
        var builder = _player.BuildCommand(CmdSpecialAbility).WriteSyncedObjectId(hero.SyncedObjectId);
        AimResult.Serialize(aim, builder);
        // A server bot's command is carried out at once, and a countdown that is already running would refuse it.
        if (_player.IsClient)
            hero.IsSpecialCountdown = hero.SpecialAbility?.DoSpecialCountdown ?? false;
        return builder;
    }

    /// <summary>Spends the charge ahead of the server's answer. The version tells when the server has caught up.</summary>
    public void SendSpecialAbility(CharacterGo hero, CommandBuilder command)
    {
        command.Send();
        hero.ExpendCharge();
        hero.BumpSpecialAbilityVersion();
        _player.UserActivityTimer.OnAction();
        DebugOutputLogger.LogSpecialAbilityUsed(hero.TypeId.ToString(), hero.Level, hero.Blackboard.SpecialAbilityLevel, SquadRowFromTop());
    }

    public int SquadRowFromTop() =>
        _player.LevelScene.Pathfinder.Height / LevelData.Map.CollisionScale
        - (int)(_player.Squad.SquadCenterPosition.y / LevelData.Map.RenderTileSize);

    public void OnCmdSpecialAbility(TypedBinaryReader payload)
    {
        var heroId = payload.ReadSyncedObjectId();
        var sentAim = AimResult.Deserialize(payload, _player);
        if (heroId == SyncedObjectId.Invalid)
            return;
        if (_player.FindSyncedObjectWithId<CharacterServerGo>(heroId) is not { } hero || !Exists(hero))
        {
            _player.LogFault(Log.Player, CmdSpecialAbility, $"Unable to find character for special ability, SID = {heroId}");
            return;
        }
        if (!_player.Squad.Members.Contains(hero))
            return;

        // Also for a refused command: the client has bumped its own version and waits for ours before it trusts the charge again.
        hero.BumpSpecialAbilityVersion();
        if (!_player.LevelTutorial.State.HeroAbilitiesAllowed)
        {
            Log.Player.Warning("Forced move prevents hero ability");
            return;
        }
        if (!_player.InteractionsEnabled || hero.IsDead() || !hero.HasSpecialAbility() || !hero.CanTriggerSpecialAbilityNow())
            return;
        var isForced = _player.LevelTutorial.State.ForcedHeroAbility is not null;
        var aim = RestrictAim(hero, hero.SpecialAbility!, sentAim);
        // Its target may have got out of reach while the command travelled. The ability then takes the best one that is left.
        if (aim.IsNone() && sentAim.Mode == AimResult.ModeType.Character)
            aim = hero.Abilities.AimWithAssist(hero.SpecialAbility!, true);
        if (aim.IsNone() && !isForced)
            return;

        Log.Player.Log($"Using hero power '{hero.TypeId}' for player team {_player.Team}");
        hero.TriggerSpecialAbility(aim, true, false);
        hero.ExpendCharge();
        _player.CountUserAction();
        if (isForced)
            _player.LevelTutorial.State.StopCurrentStep();
    }

    /// <summary>Cuts a client's aim down to what the ability allows. The result is the empty aim if nothing of it can be used.</summary>
    private AimResult RestrictAim(CharacterGo hero, AbilityDef ability, AimResult sent)
    {
        var filter = ability.AimFilters ?? AimFilterDef.Default;
        // The target may have died, or even gone, while the command travelled. The place where it stood still serves.
        if (sent.Mode == AimResult.ModeType.Character && !Exists(sent.Character) && filter.TargetRestrictions == AimTargetRestrictions.None)
            sent = AimResult.Create(sent.Position, sent.Direction, sent.CustomCatchArea);
        var sentSize = sent.CustomCatchArea.GetMaxSize();
        if (!sent.IsValid() || !IsFinite(sent.Position) || !float.IsFinite(sent.Direction.SqrLength) || !float.IsFinite(sentSize))
            return AimResult.NoneResults;

        var area = hero.GetModifiedAbilityCatchAreaForAiming(ability, true);
        var direction = sent.Direction.Normalized is { SqrLength: > 0 } normalized ? normalized : hero.Forward;
        if (filter.AimUsage != AimFilterDef.AimUsageModifier.AsAimPosition)
            return AimResult.Create(hero.Position, direction, RestrictArea(hero, ability, area, sent.CustomCatchArea));

        var reach = MaxAimRange(hero, ability, filter, area);
        if (sent.Character is { } target)
        {
            // Aim assist may take the current target at any distance.
            if (target == hero.CurrentTarget)
                reach = float.PositiveInfinity;
            if (
                !target.IsActive() && !target.IsDead()
                || target.BodyShape.GetDistanceToRim(hero.Position) > reach
                || !Targeting.ValidateAimResultAgainstBinaryFilters(hero, ability, sent, true, true)
            )
                return AimResult.NoneResults;
            Targeting.GetAimForSpecificTarget(hero, filter, area, target, ref sent);
            return sent;
        }
        return AimResult.Create(
            MathTools.CapAtDistFromSource(hero.Position, _player.ClampIntoMap(sent.Position), reach),
            direction,
            CatchArea.None
        );
    }

    /// <summary>
    /// An ability that is aimed at full length hits with its own area. That may reach further than the one for aiming, so that it still
    /// finds those who stepped back while the command travelled.
    /// </summary>
    private static CatchArea RestrictArea(CharacterGo hero, AbilityDef ability, CatchArea aimed, CatchArea sent)
    {
        var isFull = sent.IsNone() || sent.GetMaxSize() >= aimed.GetMaxSize() * FullLength;
        if (isFull && ability.CatchAreaOverrideForAiming is not null)
            return hero.GetModifiedAbilityCatchArea(ability, true);
        return sent.IsNone() ? aimed : Targeting.ScaleCatchArea(aimed, MathF.Max(sent.GetMaxSize(), 0));
    }

    /// <summary>The furthest that an honest client aims, by hand or assisted, with slack for what moved while the command travelled.</summary>
    private static float MaxAimRange(CharacterGo hero, AbilityDef ability, AimFilterDef filter, CatchArea area)
    {
        if (filter.ManualAimRange < 0)
            return float.PositiveInfinity;
        var assisted =
            MathF.Max(filter.AutoAimRange + area.GetMaxSize(), CombatMaths.DeriveRawAttackRangeValue(hero, ability))
            + hero.BodyShape.EnclosingCircleRadius();
        return (MathF.Max(filter.ManualAimRange, assisted) + MathF.Max(filter.OffsetInAimDirection, 0))
            * CombatMaths.SLACK_RANGES[CombatMaths.SlackType.Chasing];
    }

    public void OnCmdReviveHero(SyncedObjectId heroId)
    {
        if (!_player.InteractionsEnabled)
            return;
        var hero = _player.FindSyncedObjectWithId<CharacterGo>(heroId);
        if (!Exists(hero))
            _player.LogFault(Log.Player, CmdReviveHero, $"Character SID {heroId} could not be revived because it has been destroyed");
        else if (!_player.Squad.Members.Contains(hero))
            return;
        else if (!hero.IsDead())
            _player.LogFault(Log.Player, CmdReviveHero, $"Character SID {heroId} could not be revived because it is not dead");
        else
            _player.GameMode.Resurrections?.OnManualResurrect(hero);
    }

    public void TickHeroCharge()
    {
        if (_heroChargeSpeed > 0)
            AddHeroCharge(_heroChargeSpeed * Ticker.Dt.Fixed);
    }
}
