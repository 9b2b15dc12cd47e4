/*
 * Gives callers one place to ask a player for anything, and passes each call on to the component
 * that does the work. The members hold no state of their own, so a change of behaviour belongs in
 * the component. Components also reach each other this way: at the end of a spell drag,
 * TouchComponent asks the player for the pathfinder check, the handler id and the cast command,
 * and these calls land in Casting and SpellPreview.
 */
using System.Diagnostics.CodeAnalysis;
using Bots;
using CharacterAssets;
using LevelData;
using Network;
using Proto;
using Proto.Config;
using Tutorial;
using GameSpeedMode = Proto.Options.Types.GameSpeedMode;
using Template = Proto.Config.BotGameplayPersonalityTemplates.Types.Template;
using TemplateRef = Proto.Config.BotGameplayPersonalityTemplates.Types.TemplateRefDef;

// What a player is asked for. Most of it is the work of a component.
public sealed partial class PlayerGo
{
    // HandComponent
    public float ManaCharge
    {
        // Reads and writes go straight to the hand, so no second copy of the mana can get out of
        // step.
        get => Hand.ManaCharge;
        set => Hand.ManaCharge = value;
    }
    public float ManaChargeModifier => Hand.ManaChargeModifier;
    public bool SpellsChanged
    {
        // Callers can set this too, so it can be lowered again from outside the hand.
        get => Hand.SpellsChanged;
        set => Hand.SpellsChanged = value;
    }

    public void SetInitialSpellSelection(IEnumerable<SpellTypeId>? spellIds) => Hand.SetInitialSpellSelection(spellIds);

    public void AssignSpells() => Hand.AssignSpells();

    /// <summary>
    /// The result can be null, and callers have to handle that: the server drops a cast from an
    /// empty slot.
    /// </summary>
    public NewSpellAsset? GetAssignedSpell(int slot) => Hand.GetAssignedSpell(slot);

    public int GetAssignedSpellIdx(NewSpellAsset spell) => Hand.GetAssignedSpellIdx(spell);

    public NewSpellAsset? GetAssignedSpellWithId(SpellTypeId id) => Hand.GetAssignedSpellWithId(id);

    public int GetAssignedSpellsCount() => Hand.GetAssignedSpellsCount();

    public NewSpellAsset? GetNextSpell() => Hand.GetNextSpell();

    /// <summary>
    /// Entries can be null here, unlike in GetSpells, so check each one before use.
    /// </summary>
    public IEnumerable<NewSpellAsset?> GetAssignedSpells() => Hand.GetAssignedSpells();

    public IEnumerable<NewSpellAsset> GetSpells() => Hand.GetSpells();

    public IEnumerable<SpellTypeId> GetInitialSpells() => Hand.GetInitialSpells();

    public CombatMaths.TeamId GetSpellTeam() => Hand.GetSpellTeam();

    /// <summary>
    /// The server asks this before it takes the mana for a cast; the client's answer alone does not
    /// decide.
    /// </summary>
    public bool CanCastSpell(SpellDef spellDef) => Hand.CanCastSpell(spellDef);

    public bool CanCastSpell(SpellTypeId spellId) => Hand.CanCastSpell(spellId);

    /// <summary>
    /// Returns a result that the server's cast code ignores, since CanCastSpell has already
    /// approved the cost by then.
    /// </summary>
    public bool SpendMana(float amount) => Hand.SpendMana(amount);

    public void GiveMana(float amount) => Hand.GiveMana(amount);

    public void AddManaChargeModifier(float value) => Hand.AddManaChargeModifier(value);

    public void SetManaChargeModifier(float value) => Hand.SetManaChargeModifier(value);

    public int GetSpellLevelFromInventory(SpellTypeId spellId) => Hand.GetSpellLevelFromInventory(spellId);

    public SpellVfxHandler? OnSpellMagicInstanceCreated(
        SpellVfxHandlerInstanceId runningSpellSpellVfxHandlerInstanceId,
        MagicInstanceGo magicInstance
    ) => Hand.OnSpellMagicInstanceCreated(runningSpellSpellVfxHandlerInstanceId, magicInstance);

    // CastingComponent
    public static bool PathfinderIslandHasPlayer(ILevelScene scene, Vec2 worldPos) =>
        CastingComponent.PathfinderIslandHasPlayer(scene, worldPos);

    /// <summary>
    /// Asked twice for one cast: by the client before it sends the command, and by the server on
    /// the clamped position before it takes the mana.
    /// </summary>
    public bool CheckSpellHeroPathfinderRequirement(NewSpellAsset spell, Vec2 worldPos) =>
        Casting.CheckSpellHeroPathfinderRequirement(spell, worldPos);

    /// <summary>
    /// Only builds the command; the caller sends it. The position must already be in the server's
    /// frame, so TouchComponent mirrors it first.
    /// </summary>
    public bool GetSpellUseCmd(
        NewSpellAsset spell,
        int slotIndex,
        Vec2 targetPos,
        CharacterGo? targetCharacter,
        SpellVfxHandlerInstanceId vfxHandlerInstanceId,
        bool timeNetworkDelay,
        out CommandBuilder builder
    ) => Casting.GetSpellUseCmd(spell, slotIndex, targetPos, targetCharacter, vfxHandlerInstanceId, timeNetworkDelay, out builder);

    // HeroPowersComponent
    public bool CanUseSpecial(CharacterGo character) => HeroPowers.CanUseSpecial(character);

    public void HandlePortraitClick(CharacterGo hero, AimResult aimResultOverride) =>
        HeroPowers.HandlePortraitClick(hero, aimResultOverride);

    /// <summary>
    /// The builder is non-null only if the result is true, which lets callers use it directly
    /// inside the condition.
    /// </summary>
    public bool GetPortraitClickCmd(CharacterGo hero, AimResult aimResultOverride, [NotNullWhen(true)] out CommandBuilder? builder) =>
        HeroPowers.GetPortraitClickCmd(hero, aimResultOverride, out builder);

    /// <summary>
    /// Follows the same rule: HandlePortraitDragEnd sends the ability only after a true result.
    /// </summary>
    public bool GetSpecialAbilityUseCmd(CharacterGo hero, Vec2 worldPos, [NotNullWhen(true)] out CommandBuilder? builder) =>
        HeroPowers.GetSpecialAbilityUseCmd(hero, worldPos, out builder);

    public bool GetSpecialAbilityAimResult(CharacterGo hero, Vec2 worldPos, out AimResult aim) =>
        HeroPowers.GetSpecialAbilityAimResult(hero, worldPos, out aim);

    public void HandlePortraitClickRevive(CharacterGo hero) => HeroPowers.HandlePortraitClickRevive(hero);

    public void SetHeroChargeSpeed(float value) => HeroPowers.SetHeroChargeSpeed(value);

    public void GiveHeroCharge(float value) => HeroPowers.GiveHeroCharge(value);

    public void GiveHeroHealth(float fraction) => HeroPowers.GiveHeroHealth(fraction);

    // RecallComponent
    public int GetRecallCount() => Recall.GetRecallCount();

    public bool HaveRecallsLeft() => Recall.HaveRecallsLeft();

    public bool IsRecallOrderReady() => Recall.IsRecallOrderReady();

    public float CalcRecallCooldown() => Recall.CalcRecallCooldown();

    public float GetClientRecallOrderCooldown() => Recall.GetClientRecallOrderCooldown();

    public void HandleRecallButton() => Recall.HandleRecallButton();

    /// <summary>
    /// The interaction id is an argument, as with the attack orders, which send the id that they
    /// also set on the squad.
    /// </summary>
    public void UseRecall(int interactionId) => Recall.UseRecall(interactionId);

    // TouchComponent
    public void HandleMapClick(Vec2 mapPos) => Touch.HandleMapClick(mapPos);

    /// <summary>
    /// Opens a portrait drag. Moves and one end call should follow, because the end also cancels
    /// the preview and reports that the drag is over.
    /// </summary>
    public void HandlePortraitDragStart(CharacterGo hero, float capDist, Vec2 worldPos, bool costMet) =>
        Touch.HandlePortraitDragStart(hero, capDist, worldPos, costMet);

    public void HandlePortraitDragMove(CharacterGo hero, Vec2 worldPos, bool validAim, bool costMet, bool isVisible) =>
        Touch.HandlePortraitDragMove(hero, worldPos, validAim, costMet, isVisible);

    /// <summary>
    /// Must be called for an abandoned drag too, with success false: the preview is then cancelled
    /// and no ability is sent.
    /// </summary>
    public void HandlePortraitDragEnd(CharacterGo hero, Vec2 worldPos, bool success) =>
        Touch.HandlePortraitDragEnd(hero, worldPos, success);

    public void HandleSpellCardDragStart(NewSpellAsset spell, Vec2 worldPos, bool costMet) =>
        Touch.HandleSpellCardDragStart(spell, worldPos, costMet);

    public void HandleSpellCardDragMove(NewSpellAsset spell, Vec2 worldPos, float spellNameAlpha, bool costMet, bool isVisible) =>
        Touch.HandleSpellCardDragMove(spell, worldPos, spellNameAlpha, costMet, isVisible);

    /// <summary>
    /// True means that the cast command was sent, not that the spell took effect: the server can
    /// still refuse it, for example for lack of mana.
    /// </summary>
    public bool HandleSpellCardDragEnd(NewSpellAsset spell, int slotIndex, Vec2 worldPos, bool success) =>
        Touch.HandleSpellCardDragEnd(spell, slotIndex, worldPos, success);

    /// <summary>
    /// Cancels the spell interaction only; a portrait drag has its own cancel call,
    /// CancelSpecialAbilityInteraction.
    /// </summary>
    public void CleanupAfterGameplayContinue() => Touch.CleanupAfterGameplayContinue();

    /// <summary>
    /// Pass the whole list each time: a character that is missing from it loses its highlight.
    /// </summary>
    public void SetTargetedCharacters(List<CharacterGo> targets) => Touch.SetTargetedCharacters(targets);

    /// <summary>
    /// Also lifts the dimming of other characters when the developer option for it is on.
    /// </summary>
    public void ClearTargetedCharacters() => Touch.ClearTargetedCharacters();

    // DragReportsComponent
    public CommandBuilder GetSpellDragStartCmd(NewSpellAsset spell, bool costMet, Vec2 worldPos, bool flipY) =>
        DragReports.GetSpellDragStartCmd(spell, costMet, worldPos, flipY);

    /// <summary>
    /// Expects a mirrored position, and leaves the spacing of the reports to the caller.
    /// </summary>
    public CommandBuilder GetSpellDragMoveCmd(Vec2 worldPos, bool costMet, bool isVisible) =>
        DragReports.GetSpellDragMoveCmd(worldPos, costMet, isVisible);

    public CommandBuilder GetSpellDragEndCmd() => DragReports.GetSpellDragEndCmd();

    public CommandBuilder GetPortraitDragStartCmd(CharacterGo hero, Vec2 worldPos, bool costMet) =>
        DragReports.GetPortraitDragStartCmd(hero, worldPos, costMet);

    public CommandBuilder GetPortraitDragMoveCmd(Vec2 worldPos, bool validAim, bool costMet, bool isVisible) =>
        DragReports.GetPortraitDragMoveCmd(worldPos, validAim, costMet, isVisible);

    /// <summary>
    /// Carries no position, so the last one reported can be up to an interval older than the real
    /// end of the drag.
    /// </summary>
    public CommandBuilder GetPortraitDragEndCmd() => DragReports.GetPortraitDragEndCmd();

    // SpellPreviewComponent
    public void CancelSpellInteraction() => SpellPreview.CancelSpellInteraction();

    /// <summary>
    /// Keep the returned id: the cast command needs it, so this call has to come before
    /// GetSpellUseCmd.
    /// </summary>
    public SpellVfxHandlerInstanceId DestroySpellDraggingEffect(NewSpellAsset spell, Vec2 worldPos, bool success) =>
        SpellPreview.DestroySpellDraggingEffect(spell, worldPos, success);

    // AbilityPreviewComponent
    public bool ValidSpecialAbilityTarget => AbilityPreview.ValidSpecialAbilityTarget;

    public void DestroyPortraitDragEffect() => AbilityPreview.DestroyPortraitDragEffect();

    public void CancelSpecialAbilityInteraction() => AbilityPreview.CancelSpecialAbilityInteraction();

    public void EnableSpellTarget(bool enable) => AbilityPreview.EnableSpellTarget(enable);

    public void EnableSpecialAbilityTarget(DragState dragState) => AbilityPreview.EnableSpecialAbilityTarget(dragState);

    // ControlsComponent
    public bool CurrentAutoPlayEnabled => Controls.CurrentAutoPlayEnabled;
    public GameSpeedMode CurrentGameSpeedMode => Controls.CurrentGameSpeedMode;

    /// <summary>
    /// The server calls this with the value from CmdSetAutoPlayMode.
    /// </summary>
    public void SetAutoPlayMode(bool enable) => Controls.SetAutoPlayMode(enable);

    public void SetGameSpeedMode(GameSpeedMode mode) => Controls.SetGameSpeedMode(mode);

    public void ConcedeDefeat() => Controls.ConcedeDefeat();

    public void SendMultiplayerEmote(EmoteId emoteId) => Controls.SendMultiplayerEmote(emoteId);

    /// <summary>
    /// The right to send an emote is checked before this call, in OnCommand, and only on the
    /// server; a client shows what it receives.
    /// </summary>
    public void OnCmdShowEmoteIcon(EmoteId emoteId) => Controls.OnCmdShowEmoteIcon(emoteId);

    // BotPlayComponent
    public BotData? BotData => BotPlay.BotData;
    /// <summary>
    /// Null as long as no bot has been set up, as are the other bot objects here, so test them
    /// before use.
    /// </summary>
    public BotCalibration? BotCalibration => BotPlay.BotCalibration;
    public BotActionPicker? BotActionPicker => BotPlay.BotActionPicker;
    public BotActionRunner? BotActionRunner => BotPlay.BotActionRunner;

    public static Template? GetBotTemplateFromConfig(string id, BotGameplay botConfig) =>
        BotPlayComponent.GetBotTemplateFromConfig(id, botConfig);

    public bool ShouldRunBot() => BotPlay.ShouldRunBot();

    /// <summary>
    /// Has to run before the bot's objects can be used; until then calls such as CancelBotAction
    /// have nothing to act on.
    /// </summary>
    public void SetUpBotObjects() => BotPlay.SetUpBotObjects();

    /// <summary>
    /// A null reference is allowed and leads to the default template. The skill level is drawn at
    /// random, so two calls can give different personalities.
    /// </summary>
    public BotGameplayPersonality CreateBotPersonalityFromTemplate(TemplateRef? refDef, BotGameplay botConfig) =>
        BotPlay.CreateBotPersonalityFromTemplate(refDef, botConfig);

    public void CancelBotAction() => BotPlay.CancelBotAction();

    /// <summary>
    /// The killer can be null, which is why its team is passed separately.
    /// </summary>
    public void EmoteOnCharacterDied(CharacterGo target, CharacterGo? source, CombatMaths.TeamId sourceTeam) =>
        BotPlay.EmoteOnCharacterDied(target, source, sourceTeam);

    // ActivityComponent
    public UserActivityTimer UserActivityTimer => Activity.UserActivityTimer;
    public bool WasUserActive => Activity.WasUserActive;
    public bool TriggeredInactivityForfeit => Activity.TriggeredInactivityForfeit;
    public bool ExecutedInactivityForfeit => Activity.ExecutedInactivityForfeit;

    public void SetUpInactivityForfeit() => Activity.SetUpInactivityForfeit();

    public bool CanTriggerInactivityForfeit() => Activity.CanTriggerInactivityForfeit();

    public bool CanExecuteInactivityForfeit() => Activity.CanExecuteInactivityForfeit();

    /// <summary>
    /// InactivityForfeitTrigger ignores the result and simply asks again after its period while the
    /// player stays idle.
    /// </summary>
    public bool SendInactivityForfeitCmd() => Activity.SendInactivityForfeitCmd();

    /// <summary>
    /// Runs on the server when CmdInactivityForfeit arrives, which can happen several times for one
    /// idle player.
    /// </summary>
    public bool OnInactivityForfeitCmd() => Activity.OnInactivityForfeitCmd();

    // LevelTutorialComponent
    public TutorialStep? CurrentTutorialStep => LevelTutorial.CurrentTutorialStep;
    public IReadOnlyList<TutorialState.MsgBoxInfo> TutorialMsgBoxes => LevelTutorial.TutorialMsgBoxes;

    public void AddTutorialEffect(TriggerEffect effect) => LevelTutorial.AddTutorialEffect(effect);

    public bool GetTutorialTarget(TriggerEffect effect, out Vec2 center, out float radius) =>
        LevelTutorial.GetTutorialTarget(effect, out center, out radius);

    /// <summary>
    /// The id given here is the one by which CloseTutorialMsgBox can later close this box.
    /// </summary>
    public void ShowTutorialMsgBox(string id, MsgBox msgBox) => LevelTutorial.ShowTutorialMsgBox(id, msgBox);

    public void CloseTutorialMsgBox(string id) => LevelTutorial.CloseTutorialMsgBox(id);

    public void CloseTutorialMsgBox() => LevelTutorial.CloseTutorialMsgBox();

    public void AdvanceLevelTutorialStep() => LevelTutorial.AdvanceLevelTutorialStep();
}
