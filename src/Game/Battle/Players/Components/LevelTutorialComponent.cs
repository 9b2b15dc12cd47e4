using LevelData;
using Network;
using Tutorial;
using static PlayerGo;

/// <summary>What a level teaches this player.</summary>
public sealed class LevelTutorialComponent(PlayerGo player) : PlayerComponentBase(player)
{
    private const float MaxTutorialTypeTargetDistance = 1000;
    private const float MaxTutorialTagTargetDistance = 1500;

    private (Action<TutorialStep> Cleared, Action<TutorialStep> Set, Action<uint, MsgBox> Opened, Action<uint> Closed)? _tutorialCallbacks;
    private Tutorial.TutorialState _tutorial = null!;

    public TutorialStep? CurrentTutorialStep => _tutorial.Step;
    public IReadOnlyList<TutorialState.MsgBoxInfo> TutorialMsgBoxes => _tutorial.MsgBoxes;

    private LevelTutorialRunner? TutorialRunner => _player.IsLocalPlayer ? _player.ClientLevelScene?.LevelTutorialRunner : null;

    public TutorialState State => _tutorial;

    public void AddTutorialEffect(TriggerEffect effect)
    {
        _player.AssertIsServer();
        if (CreateTutorialStep(effect) is not { } step)
            return;

        step.GameSpeed = effect.GameSpeed;
        if (step is not EnableDisableUi)
        {
            step.OnboardingStepIdStart = effect.OnboardingStepIdStart;
            step.OnboardingStepIdEnd = effect.OnboardingStepIdEnd;
        }

        if (effect.Queue)
            _tutorial.QueueStep(step);
        else
            _tutorial.SetStep(step);
    }

    /// <summary>Finds the circle that an effect points at: a box of the map, or the character of a type or tag that is nearest to the squad.</summary>
    public bool GetTutorialTarget(TriggerEffect effect, out Vec2 center, out float radius)
    {
        _player.AssertIsServer();
        center = Vec2.Zero;
        radius = 0;
        var byShape = !string.IsNullOrEmpty(effect.TargetShape);
        var byType = effect.TargetCharacterTypeId != 0;
        var byTag = !string.IsNullOrEmpty(effect.TargetTag);
        if (byShape && (byType || byTag) || byType && byTag)
            Log.Player.Error("Tutorial Script effect has multiple targets (TargetShape, TargetHeroTypeId, TargetTag)");

        var target =
            byShape ? FindTutorialShape(effect.TargetShape)
            : byType
                ? FindTutorialCharacter(
                    c => c.TypeId == effect.TargetCharacterTypeId,
                    MaxTutorialTypeTargetDistance,
                    $"TargetHeroTypeId {effect.TargetCharacterTypeId}",
                    effect.TargetSize
                )
            : byTag
                ? FindTutorialCharacter(
                    c => c.HasTag(effect.TargetTag),
                    MaxTutorialTagTargetDistance,
                    $"TargetTag {effect.TargetTag}",
                    effect.TargetSize
                )
            : null;
        if (target is not { } circle)
            return false;

        center = circle.Center + new Vec2(effect.TargetOffsetX, effect.TargetOffsetY);
        radius = circle.Radius;
        return true;
    }

    public void ShowTutorialMsgBox(string id, MsgBox msgBox)
    {
        _player.AssertIsServer();
        _tutorial.ShowMsgBox(id, msgBox);
    }

    public void CloseTutorialMsgBox(string id)
    {
        _player.AssertIsServer();
        _tutorial.CloseMsgBox(id);
    }

    /// <summary>Closes the current step's message box, which ends the step.</summary>
    public void CloseTutorialMsgBox() => AdvanceLevelTutorialStep();

    public void AdvanceLevelTutorialStep()
    {
        _player.AssertIsClient();
        _player.BuildCommand(CmdStopTutorialStep).Send();
    }

    private TutorialStep? CreateTutorialStep(TriggerEffect effect) =>
        effect.EffectType switch
        {
            EffectType.TutorialDisableUi => new EnableDisableUi { Disabled = Combine(effect.DisableUi) },
            EffectType.TutorialEnableUi => new EnableDisableUi { Enabled = Combine(effect.EnableUi) },
            EffectType.TutorialForcedAutoplay => new ForcedAutoplay { MsgBox = effect.MsgBox },
            EffectType.TutorialForcedMsgBox => new ForcedMsgBox
            {
                MsgBox = effect.MsgBox,
                ShowSpot = effect.ShowSpot,
                SpotUiElementId = effect.SpotTutorialUiElement,
            },
            EffectType.TutorialForcedSpell => WithHints(CreateForcedSpell(effect), effect),
            EffectType.TutorialForcedHeroAbility => WithHints(CreateForcedHeroAbility(effect), effect),
            _ => null,
        };

    private static TutorialState.UiFlag Combine(TutorialState.UiFlag[]? flags) =>
        (flags ?? []).Aggregate((TutorialState.UiFlag)0, (all, flag) => all | flag);

    private static TutorialStep? WithHints(TutorialStep? step, TriggerEffect effect)
    {
        if (step is null)
            return null;

        step.ShowSpot = effect.ShowSpot;
        step.ShowAction = effect.ShowAction;
        step.ShowActionInitialDelay = effect.ShowActionInitialDelay;
        step.ShowActionRepeatDelay = effect.ShowActionRepeatDelay;
        return step;
    }

    private ForcedSpell? CreateForcedSpell(TriggerEffect effect)
    {
        if (_player.GetAssignedSpellWithId(effect.SpellId) is not { } spell)
        {
            Log.Player.Error($"TutorialForcedSpell: spell {effect.SpellId} not assigned");
            return null;
        }

        if (!_player.CanCastSpell(spell.Def))
        {
            Log.Player.Error($"TutorialForcedSpell: adding mana to player to be able to affort spell {effect.SpellId} ");
            _player.ManaCharge = spell.Def.ManaCost;
        }

        if (!GetTutorialTarget(effect, out var center, out var radius))
            return null;

        return new ForcedSpell
        {
            SpellId = effect.SpellId,
            TargetCenter = center,
            TargetRadius = radius,
            MsgBox = effect.MsgBox,
            MsgBox2 = effect.MsgBox2,
        };
    }

    private ForcedHeroAbility? CreateForcedHeroAbility(TriggerEffect effect)
    {
        var hero = _player.Squad.HeroWithId(effect.HeroTypeId);
        if (hero is null || !hero.IsActiveAndNotDead())
        {
            Log.Player.Error($"TutorialForcedHeroAbility: hero {effect.HeroTypeId} {(hero is null ? "not found" : "is dead")}");
            return null;
        }

        hero.SetChargeNormalised(1);
        GetTutorialTarget(effect, out var center, out var radius);
        return new ForcedHeroAbility
        {
            HeroId = effect.HeroTypeId,
            TargetHeroTypeId = effect.TargetCharacterTypeId,
            TargetCenter = center,
            TargetRadius = radius,
            MsgBox = effect.MsgBox,
            MsgBox2 = effect.MsgBox2,
        };
    }

    private (Vec2 Center, float Radius)? FindTutorialShape(string name)
    {
        if (_player.LevelGo.Map?.customBoxes.Find(box => box.Name == name)?.Rectangle is { } shape)
            return (shape.CalcCenter(), shape.size.Length / 2);

        Log.Player.Error($"Tutorial Script effect: CustomShape {name} not found");
        return null;
    }

    private (Vec2 Center, float Radius)? FindTutorialCharacter(
        Func<CharacterGo, bool> matches,
        float maxDistance,
        string description,
        float radius
    )
    {
        Vec2? nearest = null;
        foreach (var character in _player.LevelScene.Registry.QueryAllCharacters().Iterate())
        {
            var distance = (character.Position - _player.Squad.SquadCenterPosition).Length;
            if (distance >= maxDistance || character.IsDead() || !matches(character))
                continue;

            maxDistance = distance;
            nearest = character.Position;
        }

        if (nearest is { } position)
            return (position, radius);

        Log.Player.Error($"Tutorial Script effect: {description} not found or too far away from squad center");
        return null;
    }

    public void UnpackTutorial(TypedBinaryReader reader)
    {
        _player.AssertIsClient();
        var callbacks = _tutorialCallbacks ??= (
            _ => TutorialRunner?.SetTutorialStep(null, false),
            step => TutorialRunner?.SetTutorialStep(step, false),
            (id, box) => TutorialRunner?.OpenMsgBox(id, box, null),
            id => TutorialRunner?.CloseMsgBox(id)
        );
        _tutorial.Unpack(reader, callbacks.Cleared, callbacks.Set, callbacks.Opened, callbacks.Closed);
    }

    public void ResetTutorial() => _tutorial = new TutorialState(_player.IsServer);
}
