/*
 * Builds the modal's widgets in code and fills the fields that the reveal animates later. Build
 * lays out the full screen and calls BuildChest for the chest, its effects and the card counter.
 * Cards are cloned from hidden templates, and the summary and its two buttons stay hidden until
 * ShowSummary turns them on. Taps, the back action and the menu button share one handler,
 * OnTapOnScreen.
 */
using Brightoak.UI;
using Proto;
using static LocalizationEntries;

public partial class OpenChestModal : ITemplate
{
    private const float GroundY = -520;

    public void Build(UiRect root)
    {
        _useDefaultFade = false;
        _audioState = nameof(GlobalAudioHandler.AudioScene.st_gs_popup_meta_fullscreen);
        var screen = BareFrame();
        _scenery = RewardStage.Add(screen, out _stageLight);
        BuildChest(screen);
        _burstFlash = screen.Wash(Color.FromHex("FFF6C8").WithAlpha(0));

        _cardsRoot = screen.Box("Cards").Sized(CardBasic.FaceWidth, CardBasic.FaceHeight).At(Anchor.Center, 0, 320);
        _cardsRoot.LocalScale = Vec3.One * 1.3f;
        _cardFromChestTemplate = _cardsRoot.Widget<CardFromChest>().Hidden();
        _cardFromChestLevelBoostTemplate = _cardsRoot.Widget<CardFromChestLevelBoost>().Hidden();
        // Lies at y = -520 + 190 = -330, above the chest's base; cards start their flight here.
        _cardStartFlightPos = Point(0, GroundY + 190);
        _effectWaypoints = [Point(130, 20)];
        _newCardWaypoints = [Point(-170, -40), Point(150, 170)];

        var summary = screen.Box("Summary");
        summary.Ribbon(UI_REWARDS, Tone.Gold).At(Anchor.Center, 0, 590);
        // ShowSummary arranges the cards in an area of 700 by 570 as well, so change both sizes
        // together.
        _summaryGridRoot = summary.Box("Grid").Sized(700, 570).At(Anchor.Center, 0, 235);
        _cardBasicTemplate = _summaryGridRoot.Card(150, SummaryParts).Hidden();
        _summaryRoot = summary.Hidden().Object;

        _tapHint = screen.Text(TextRole.Number, UI_TAP_TO_CONTINUE).Tinted(Theme.MutedOnDark).At(Anchor.Center, 0, -615);
        // OnUpdate fades the hint in and out from here on.
        _tapHint.RenderAlpha = 0;
        _clickAreaButton = screen
            .Blocker()
            .Named("ClickArea")
            .Marker(UIElementId.ElementOpenchestClickArea)
            .Object.Add<InvisibleButton>()
            .WithSound(ButtonBase.Sfx.None);
        _clickAreaButton.OnClick.Add(OnTapOnScreen);
        _nextLevelButton = screen
            .PriceButton(
                UI_NEXT_LEVEL,
                "icon_bolt",
                out _nextLevelButtonEnergyCostText,
                PlayNextLevel,
                ButtonRole.Primary,
                ButtonSize.Large
            )
            .WithSound(ButtonBase.Sfx.StartBattle)
            .At(Anchor.Center, 0, -596)
            .Hidden();
        // Any other tap leads to the menu too, but nothing would say so.
        _menuButton = screen
            .CaptionedButton("icon_castle", AppTexts.General("ui:menu"), OnTapOnScreen)
            .At(Anchor.Center, -290, -586)
            .Hidden();

        // Makes an empty rect as a marker. ShowNextCard reads its world position when a card is
        // shown, so the flight follows the current layout.
        UiRect Point(float x, float y) => screen.Box("Point").Sized(0, 0).At(Anchor.Center, x, y);
    }

    private void BuildChest(UiRect screen)
    {
        // The chest, its effects and the counter hang on this one rect, so ShowSummary can move
        // and shrink them together. It finds the rect as the chest's parent, so the chest must
        // remain a direct child.
        var ground = screen.Box("Ground").Sized(0, 0).At(Anchor.Center, 0, GroundY);
        ground.LocalScale = Vec3.One * 0.86f;
        _dust = UiSparks.Add(ground, UiSparks.Dust, "Dust");
        _chest = ground.Box("Chest").Object.Add<SkeletonView>();
        _chest.CatchesPointer = false;
        _chest.Completed += OnChestAnimationCompleted;
        _chest.EventReached += OnChestEvent;
        _chest.PlacingBones += TurnFlash;
        _motes = UiSparks.Add(ground, UiSparks.Motes, "Motes").At(Anchor.Center, 0, 200);
        _shockwave = ground.Image("fx_ring", 420).At(Anchor.Center, 0, 200).Tinted(Theme.Gold.WithAlpha(0));
        _coins = UiSparks.Add(ground, UiSparks.Coins, "Coins").At(Anchor.Center, 0, 200);
        _fountain = UiSparks.Add(ground, UiSparks.Fountain, "Fountain").At(Anchor.Center, 0, 200);

        _cardsCountImage = ground.Image("dot_red", 88).At(Anchor.Center, 215, 230);
        // The counter gets a material of its own, which OnDestroyed has to destroy.
        _cardsCountImage.Material = Flashes.NewMaterial();
        _cardsCountImage.Transform.LocalScale = Vec3.Zero;
        _cardsCountcanvasGroup = _cardsCountImage.Object.Rect.Group();
        _cardsCountcanvasGroup.Alpha = 0;
        _cardsCountText = _cardsCountImage.Object.Rect.Number().FontSize(54).Stretch(8);
    }
}
