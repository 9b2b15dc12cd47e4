/*
 * Lets the player raise one piece of gear level by level. Build creates the widgets once, and
 * Setup fills them for a piece, so it can run again on the same modal. LevelUp sends the uid that
 * Setup stored, and the reply leads back into Setup with the levelled piece, which refreshes the
 * stats, price and button. Setup reads the player's wallet, so the inventory from the reply has to
 * be applied before it runs.
 */
using Brightoak.UI;
using Proto;
using Proto.Api.Session;
using static LocalizationEntries;
using GearPieceData = Proto.Player.Inventory.Types.GearPieceData;

/// <summary>Shows what a piece's next level adds and costs. It stays open, so that the player can buy several levels.</summary>
public class LevelUpGearModal : Modal, ITemplate
{
    public ScalingButton LevelUpButton = null!;
    public SceneObject MaxLevelOverlay = null!;
    public LocalizedRichText GearNameText = null!;
    public UiImage GearIconImage = null!;

    private (Label Value, Label Gain)[] _statRows = [];
    private LocalizedRichText _levelText = null!;
    private ShardAmounts _cost = null!;
    private UiSparks _sparks = null!;
    private uint _uid;

    public static LevelUpGearModal Open() => OpenModal<LevelUpGearModal>();

    public void Build(UiRect root)
    {
        var body = Frame(UI_GEAR_LEVEL_UP_TITLE, tone: Tone.Green);
        var stage = body.Box("Piece").Height(220);
        stage.Rays(340);
        _sparks = UiSparks.Add(stage, UiSparks.Glitter, "Sparks");
        GearIconImage = stage.Image(null, 210);
        var names = body.Column(0);
        GearNameText = names.Heading();
        _levelText = names.Body(GearDisplay.LevelKey);

        var stats = body.Panel(PanelStyle.Dark, Theme.GapSmall);
        _statRows = [StatRow(), StatRow(), StatRow()];
        _cost = ShardAmounts.Add(body, 64);
        MaxLevelOverlay = body.Ribbon(UI_MAX_LEVEL, Tone.Gold, 420).Object;
        LevelUpButton = body.Button(ButtonRole.Confirm, UI_LEVEL_UP, LevelUp, ButtonSize.Large);

        (Label, Label) StatRow()
        {
            var row = stats.Row();
            return (row.Literal(TextRole.Body).Left().Grow(), row.Number().Right().Tinted(Theme.GoodBright));
        }
    }

    /// <summary>The server finds the piece by its uid, wherever it is worn.</summary>
    public LevelUpGearModal Setup(GearPieceData gear)
    {
        var (def, player) = (gear.Def(), Init.Instance.Player);
        var isMax = gear.Level >= gear.MaxLevel();
        // LevelUp has only this uid to name the piece, so it must change together with what is
        // shown.
        _uid = gear.Uid;
        GearNameText.Show(def.LocalizedName);
        GearIconImage.Load(Globals.GetGearSpriteAddress(def));
        _levelText.SetArguments(gear.Level, gear.MaxLevel());
        // Rows and bonuses are paired by position, and Zip stops at the shorter side, so showing a
        // fourth bonus would take a fourth row in Build.
        foreach (var ((value, gain), bonus) in _statRows.Zip(def.AllBonuses()))
        {
            // The label's parent is the row made by StatRow, so an empty bonus hides both the
            // value and the gain.
            value.Transform.Parent!.Object.SetActive(!bonus.IsEmpty());
            value.Text = GearDisplay.StatText(bonus, gear.Level);
            gain.Text = isMax ? "" : GainText(bonus, gear.Level);
        }

        MaxLevelOverlay.SetActive(isMax);
        _cost.Object.SetActive(!isMax);
        // At the maximum level the && stops before SetPriceText, so no price is worked out for a
        // level that does not exist.
        LevelUpButton.Interactable =
            !isMax
            && _cost.SetPriceText(
                player.MetaGame.CalcUpgradeMaterialCost(def.Rarity, gear.Level),
                player.Inventory.Wallet.GearUpgradeMaterial
            );
        return this;
    }

    public override void OnBackPressed() => OnClosePressed();

    /// <summary>
    /// Compares the levelled-up bonus with the bonus itself and takes the benefit of the first stat
    /// only. Without a stat, or with a benefit that has no value, the text is empty.
    /// </summary>
    private static string GainText(StatBonusDef bonus, int level) =>
        StatsOutputTools
            .CreateStatsOutput(StatBonusDef.GenerateLeveledUpBonusDef(bonus, level), bonus)
            .StatValues.Values.FirstOrDefault()
            ?.ShownBenefit
            is { HasValue: true } gain
            ? gain.GetLocalizedString()
            : "";

    private void LevelUp()
    {
        GearDisplay.PlaySound("levelup");
        // Input stays off until the request is done, so a second tap cannot buy another level
        // meanwhile.
        InputEnabled = false;
        var player = Init.Instance.Player;
        this.Send(
            player.SessionClient.LevelUpGear(new LevelUpGearRequest { GearUid = _uid }),
            apply: reply => player.UpdateInventoryByServer(reply.NewInventory, "Upgrade successful"),
            show: HandleLevelRequestEndSuccess,
            done: () => InputEnabled = true
        );
    }

    private void HandleLevelRequestEndSuccess(LevelUpGearResponse reply)
    {
        // The piece comes from the reply, not from the earlier Setup, so the next press is priced
        // for the new level.
        Setup(reply.LeveledUpGear);
        _sparks.Play();
        GearIconImage.Transform.ZQTweenShowOutBack(0.3f);
    }
}
