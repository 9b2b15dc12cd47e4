/*
 * Draws one passive of a hero as a button and works out whether its next rank can be bought. Build
 * creates the parts, and Setup may then be called again whenever the hero or the slot changes.
 * PassiveIndex and CanAfford keep the outcome of the last Setup for whoever owns the button.
 */
using Brightoak.UI;
using Proto;
using static LocalizationGlobals;

/// <summary>A hero's passive: blue when owned, green when it can be activated, grey until then. It is 300 x 96 unless a grid sizes it.</summary>
public class HeroPassiveAbilityButton : Component, ITemplate
{
    private static readonly Color NotAvailableTextColor = Color.FromHex("CECECE");

    public UiImage ButtonImage = null!;
    public UiImage PassiveIcon = null!;
    public LocalizedRichText TitleText = null!;
    public Label LevelText = null!;
    public ScalingButton Button = null!;
    public SceneObject CanAffordNotificationBadge = null!;

    public int PassiveIndex { get; private set; }

    public bool CanAfford { get; private set; }

    public void Build(UiRect root)
    {
        Button = root.Sized(300, 96).Object.Add<ScalingButton>();
        Button._downScale = 0.95f;
        var face = Button.Face();
        ButtonImage = face.Background("button_grey");
        PassiveIcon = face.Image(null, 66).At(Anchor.Left, 10, 3);
        LevelText = PassiveIcon.Object.Rect.Number().FontSize(32).Tinted(Theme.Gold).Sized(30, 36).At(Anchor.BottomRight, 8, -6);
        TitleText = face.Text(TextRole.Number).FontSize(27).Fitted().Stretch(86, 6, 14, 12);
        CanAffordNotificationBadge = face.Image("dot_green", 36).At(Anchor.TopRight, 4, 6).Object;
        CanAffordNotificationBadge.Rect.Number("!").FontSize(24);
    }

    public void Setup(
        PassiveId passiveId,
        int level,
        bool previousPassiveHasBeenUnlocked,
        int passiveIndex,
        int heroLevel,
        ElementalType heroElementalType
    )
    {
        var def = World.GetPassiveDef(passiveId);
        PassiveIndex = passiveIndex;
        // Reset before the early return, so a slot without a passive does not keep the answer of
        // the one shown before.
        CanAfford = false;
        Object.SetActive(def is not null);
        if (def is null)
            return;

        var rules = Init.Instance.MetaGame;
        // Both conditions count: if the slot needs hero level 20, a hero at 19 gets grey even when
        // the previous passive is unlocked.
        var isAvailable = previousPassiveHasBeenUnlocked && heroLevel >= rules.GetPassiveHeroLevelUnlockRequirement(passiveIndex);
        // Ownership is tested first, so an owned passive stays blue whatever isAvailable says.
        ButtonImage.SetArt(
            level > 0 ? "button_blue"
            : isAvailable ? "button_green"
            : "button_grey"
        );
        var tint = level > 0 || isAvailable ? Color.White : NotAvailableTextColor;
        TitleText.Show(AppTexts.MetaGame(def.LocalizedTitle)).Tinted(tint);
        LevelText.Text = level > 0 ? level.ToString() : "";

        PassiveIcon.Tinted(tint).Enabled = def.IconName != "";
        if (PassiveIcon.Enabled)
            Init.Instance.LoadSpriteFromAddress(PassiveIcon, Globals.GetCharacterPassiveSpriteAddress(def.IconName), null, true);

        // At rank 2 the cost of rank 3 is checked. The rank count is tested before that, so no
        // cost is asked for beyond the last rank.
        CanAfford =
            isAvailable
            && level < PassiveRanks.Count(passiveId)
            && rules.CanAffordPassiveAtLevel(heroElementalType, level + 1, passiveIndex);
        CanAffordNotificationBadge.SetActive(CanAfford);
    }
}
