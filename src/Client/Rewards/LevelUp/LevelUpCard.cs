/*
 * Plays a card's level-up: the card starts one level below the inventory, shakes and shrinks, pops
 * back with the new level, and its stat rows then take in their gains. Setup builds the rows and
 * the unlock flag, ShowCard lays the timeline out in _showSeq, and its callbacks Pop, ShowGains
 * and ShowSkillUnlocked change what is shown on the way. SkipToEnd completes the sequence and then
 * forces the end state. ShowCard relies on what Setup left, so Setup comes first.
 */
using Brightoak.UI;
using static StatsOutputTools;

/// <summary>A card that charges up, pops back one level higher, and then lists the stats that have risen.</summary>
public class LevelUpCard : RevealCard
{
    private const float ChargeSeconds = 0.7f;
    private const float SecondsPerStat = 0.35f;

    /// <summary>
    /// Pairs of time and progress. The pop runs from scale 0.25 to 1, so a progress of 1.4
    /// overshoots to 0.25 + 0.75 * 1.4 = 1.3, and 0.9 dips to 0.925 before the card settles at 1.
    /// </summary>
    private static readonly Curve _punchScaleCurve = Curve.Smooth((0, 0), (0.3f, 1.4f), (0.62f, 0.9f), (1, 1));
    private static readonly Color s_newLevelColor = Color.FromHex("A7E134");
    private static readonly Vec2 s_statSize = new(264, 96);

    private readonly List<CardStatItem> _cardStats = [];
    private UiSparks _sparklesVfx = null!;
    private UiSparks _magicSpiralVfx = null!;
    private UiImage _cardGlowFrontImage = null!;
    private UiGroup _halo = null!;
    private LocalizedRichText _skillUnlockedText = null!;
    private UiRect _cardStatsRoot = null!;
    private CardStatItem _cardStatItem = null!;
    private UiGroup _progressPanelCanvasGroup = null!;
    private UiGroup _cardRootCanvasGroup = null!;
    private UiGroup _statsCanvasGroup = null!;
    private bool _isSkillUnlocked;

    public override void Build(UiRect root)
    {
        var (face, around) = BuildRevealCard(root, CardParts.Emblems);
        _cardRootCanvasGroup = face.Group();
        _halo = CardHalo.Add(around, 640).Object.Rect.Group();
        _cardGlowFrontImage = face.Background("rounded").Stretch(-2);
        _levelText = face.Text(TextRole.Number).FontSize(42).Stretch(14, FaceHeight - 63, 14, 7);
        _cardNameText = AddLine(around, "Name", 46, 190);
        _progressOfCardBar = around.Widget<LevelOfCardBar>().At(Anchor.Center, 0, -182);
        _progressPanelCanvasGroup = _progressOfCardBar.Object.Rect.Group();
        _skillUnlockedText = AddLine(around, "Skill", 36, -180).Show(LocalizationEntries.UI_SKILL_UNLOCKED).Tinted(Theme.Gold);

        var stats = around.Box("Stats").Sized(560, 320).At(Anchor.Center, 0, -366);
        // The modal enlarges the whole card, which would take two columns to the screen's edges.
        stats.LocalScale = Vec3.One * 0.9f;
        _cardStatsRoot = stats.Grid(s_statSize.x, s_statSize.y, 2, 10);
        _statsCanvasGroup = _cardStatsRoot.Group();
        // A hidden template that ShowPreviousLevel copies for each row. It is kept outside the
        // grid because Setup clears the grid's children.
        _cardStatItem = around.Widget<CardStatItem>().Hidden();
        _magicSpiralVfx = UiSparks.Add(around, UiSparks.Gather, "Gather");
        _sparklesVfx = UiSparks.Add(around, UiSparks.Confetti, "Confetti");
    }

    /// <summary>The inventory already holds the new level, so the card starts one below it.</summary>
    public override void Setup(CardSetup card, params CardLayoutOption[]? options)
    {
        // CardSetup is a class, so this also changes the object that the caller passed in.
        card.CardsOwned = 0;
        base.Setup(card, options);
        _cardStatsRoot.ClearChildren();
        _cardStats.Clear();
        _isSkillUnlocked = false;

        // A hero or spell that is missing from the inventory matches neither branch, so its card
        // gets no lowered level and no stat rows.
        if (card is HeroCardSetup { HeroId: var heroId } && heroId.GetInventoryHero() is { } hero)
        {
            // A hero now at level 5 starts as level 4, with stats created for level 4. The unlock
            // check below uses the new level, 5.
            ShowPreviousLevel(hero.Level - 1, RoundedDown(CreateStatsOutput(heroId.GetCharacterDef()!, heroId, hero.Level - 1, null)));
            _isSkillUnlocked = Init.Instance.Player.MetaGameSetup.PassiveRules.HeroLevelRequirements.Contains(hero.Level);
        }
        else if (card is SpellCardSetup { SpellId: var spellId } && spellId.GetInventorySpell() is { } spell)
        {
            ShowPreviousLevel(
                spell.Level - 1,
                CreateStatsOutput(spellId.GetSpellAssetDef()!, spell.Level - 1, spell.Level - 1, null, null, false)
            );
        }
    }

    /// <param name="callback">Runs at the end, also when the player skips to it.</param>
    public void ShowCard(float delay, Action? callback)
    {
        PrepareCardToShow(true);
        var card = _cardRoot.Transform;
        // With a delay of 0.05, charge is 0.5, pop is 1.2 and gains is 2.2. Three stats then put
        // the skill text at 2.2 + 3 * 0.35 = 3.25, one step after the last row has started.
        var charge = delay + 0.45f;
        var pop = charge + ChargeSeconds;
        var gains = pop + 1;
        _showSeq = new Sequence()
            .Insert(delay, () => _cardNameText!.ZQTweenShowOutBack(0.2f))
            .Insert(delay + 0.05f, () => _cardRootCanvasGroup.ZQTweenShowOutBack(0.2f))
            .Insert(delay + 0.1f, () => _progressPanelCanvasGroup.ZQTweenShowOutBack(0.2f))
            .Insert(delay + 0.15f, _magicSpiralVfx.Play)
            .Insert(charge, () => _progressOfCardBar!.TriggerCardsToAddAnimation(ChargeSeconds))
            .Join(Tween.ShakeRotation(card, new Vec3(0, 0, 5.2359877f), ChargeSeconds, 50, 1.5f, false))
            .Join(Tween.Alpha(_cardGlowFrontImage, 1, 0.45f))
            .Join(Tween.Alpha(_halo, 0.7f, 0.45f))
            .Join(Tween.LocalScale(card, 0.25f, ChargeSeconds))
            .Insert(pop, Tween.LocalScale(card, 1, 0.45f).Eased(_punchScaleCurve))
            .Join(Pop)
            .Insert(pop + 0.35f, Tween.Alpha(_cardGlowFrontImage, 0, 0.25f))
            .Insert(pop + 0.4f, () => _statsCanvasGroup.ZQTweenShowOutBack(0.5f))
            .Insert(gains, ShowGains)
            .Insert(gains + SecondsPerStat * _cardStats.Count, ShowSkillUnlocked);
        _showSeq.Completed += callback;
    }

    public void SkipToEnd()
    {
        _showSeq?.Complete();
        // Tweens that callbacks started live outside _showSeq, so completing it does not finish
        // them. Snapping comes after Complete, because completing may still start some of them.
        SnapToShown();
        // SnapToShown does not touch the level text, so the new level is written here.
        ShowNewLevel();
        _cardStats.ForEach(row => row.SkipToEnd());
    }

    protected override void SnapToShown() => PrepareCardToShow(false);

    /// <summary>The hero inspector cuts fractions off, and its prediction must come true.</summary>
    private static StatsOutputData RoundedDown(StatsOutputData stats)
    {
        var whole = new StatsOutputData(StatsOutputData.DataType.CharacterDef);
        // The value is floored and the benefit is kept, so 102.7 with a gain of 3.4 becomes 102
        // with a gain of 3.4. Pairs without a benefit are left out.
        foreach (var (type, pair) in stats.StatValues.Where(stat => stat.Value.BenefitValue.HasValue))
            whole.Add(type, MathF.Floor(pair.Value.Value), pair.Value.Format!).SetBenefitValue(pair.BenefitValue.Value);
        return whole;
    }

    private void ShowPreviousLevel(int level, StatsOutputData stats)
    {
        SetLevelText(LocalizationEntries.UI_LEVEL_NUMBER.CopyWithArguments(level));
        // A stat without a shown benefit gets no row, so _cardStats.Count, which sets both the
        // columns and the timeline, counts just the stats that are listed.
        foreach (var (type, _) in stats.StatValues.Where(stat => stat.Value.ShownBenefit.HasValue))
        {
            var row = Instantiate(_cardStatItem, _cardStatsRoot);
            row.Object.SetActive(true);
            row.Setup(type, stats, true);
            _cardStats.Add(row);
        }

        var grid = _cardStatsRoot.Object.Get<GridLayout>()!;
        // Up to three rows share one column, 264 + 150 = 414 wide. From four rows on there are two
        // columns of 264, which take 528 of the 560 that the box is wide.
        var fitsOneColumn = _cardStats.Count <= 3;
        grid.Columns = fitsOneColumn ? 1 : 2;
        grid.CellSize = s_statSize + new Vec2(fitsOneColumn ? 150 : 0, 0);
    }

    /// <summary>
    /// Sets the start state when hide is true and the end state when it is false, so ShowCard and
    /// SnapToShown cannot drift apart. The front glow is 0 and both spark effects are stopped in
    /// either state, since they belong to the time between.
    /// </summary>
    private void PrepareCardToShow(bool hide)
    {
        var shown = hide ? 0 : 1;
        foreach (
            var part in (Component[])
                [_cardNameText!, _cardRootCanvasGroup, _statsCanvasGroup, _progressPanelCanvasGroup, _skillUnlockedText]
        )
            Settle(part);
        _cardRoot.Transform.LocalRotation = Rotation.None;
        _cardRootCanvasGroup.Alpha = shown;
        _statsCanvasGroup.Alpha = shown;
        SetAlpha(_cardNameText, shown);
        // The end state shows this text just for a hero whose new level is in
        // HeroLevelRequirements.
        SetAlpha(_skillUnlockedText, _isSkillUnlocked ? shown : 0);
        SetAlpha(_cardGlowFrontImage, 0);
        _halo.Alpha = shown * 0.7f;

        // The bar shows the cards that were spent, so it is gone at the end as well.
        _progressPanelCanvasGroup.Alpha = 0;
        _magicSpiralVfx.Stop();
        _sparklesVfx.Stop();
    }

    /// <summary>
    /// Joined to the start of the pop, when the card is at its smallest, 0.25, so the level text
    /// changes while it is hard to see.
    /// </summary>
    private void Pop()
    {
        _sparklesVfx.Play();
        _progressPanelCanvasGroup.ZQTweenHideInBack(PopSeconds);
        ShowNewLevel();
    }

    private void ShowNewLevel()
    {
        // The setup's own level text replaces the lowered number that ShowPreviousLevel wrote.
        SetLevelText(_cardSetup.LevelText);
        _levelText!.Color = s_newLevelColor;
    }

    /// <summary>
    /// Rows start 0.35 apart: the first at once, the third after 0.7. ShowCard uses the same step
    /// to time the skill text.
    /// </summary>
    private void ShowGains()
    {
        foreach (var (index, row) in _cardStats.Index())
            row.TriggerUpgradeAnimation(SecondsPerStat * index);
    }

    private void ShowSkillUnlocked()
    {
        if (_isSkillUnlocked)
            _skillUnlockedText.ZQTweenShowOutBack(0.25f);
    }
}
