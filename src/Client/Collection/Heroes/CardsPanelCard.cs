/*
 * Draws a collection card with two faces in the same place: the normal card, and a simpler picture
 * for cards that are not owned. Build creates both, Setup fills both and looks up the unlock
 * level, and SetMode chooses the face and its text. SetMode has to follow Setup, because the text
 * of a locked card uses the level found there.
 */
using Brightoak.UI;
using static LocalizationEntries;

/// <summary>A card of the collection, with a second face for heroes and spells that the player does not own.</summary>
public class CardsPanelCard : CardBasic
{
    public enum Mode
    {
        Collected = 0,
        Uncollected = 1,
        Locked = 2,
    }

    private SceneObject _uncollectedRoot = null!;
    private UiImage _uncollectedCardImage = null!;
    private UiImage _lockImage = null!;
    private LocalizedRichText _uncollectedName = null!;
    private LocalizedRichText _uncollectedText = null!;

    public Mode CurrentMode { get; private set; }

    /// <summary>The player level that unlocks the card; <see cref="int.MaxValue"/> if none does.</summary>
    public int UnlockedAtLevel { get; private set; } = int.MaxValue;

    public ScalingButton Button => _button;

    public override void Build(UiRect root)
    {
        // The second face goes beside the normal card, under the same parent, so that hiding one
        // does not hide the other.
        var around = (UiRect)BuildCard(root, CardParts.Collection, 165).Parent!;
        var uncollected = around.Box("Uncollected");
        _uncollectedCardImage = uncollected.Image(null, FaceWidth, FaceHeight).At(Anchor.Top);
        var face = _uncollectedCardImage.Object.Rect;
        _lockImage = face.Image("icon_lock", 110).At(Anchor.Center, 0, 24);
        _uncollectedName = face.Text(TextRole.Number).FontSize(36).Fitted().Stretch(14, FaceHeight - 63, 14, 7);
        _uncollectedText = uncollected.Text(TextRole.Number).FontSize(30).Fitted().Tinted(Theme.MutedOnDark).Stretch(0, FaceHeight, 0, -12);
        _uncollectedRoot = uncollected.Hidden().Object;
    }

    public override void Setup(CardSetup card, params CardLayoutOption[]? options)
    {
        base.Setup(card, options);
        SetSprite(_uncollectedCardImage);
        SetName(_uncollectedName);
        // Other kinds of card keep the level they have, which starts as int.MaxValue.
        UnlockedAtLevel = card switch
        {
            HeroCardSetup hero => Init.Instance.MetaGame.GetPlayerLevelToUnlockHero(hero.HeroId),
            SpellCardSetup spell => Init.Instance.MetaGame.GetPlayerLevelToUnlockSpell(spell.SpellId),
            _ => UnlockedAtLevel,
        };
    }

    public void SetMode(Mode newMode)
    {
        CurrentMode = newMode;
        _cardRoot.SetActive(newMode == Mode.Collected);
        _uncollectedRoot.SetActive(newMode != Mode.Collected);
        if (newMode == Mode.Collected)
        {
            SetNotificationBadge();
            return;
        }

        var isLocked = newMode == Mode.Locked;
        _lockImage.Enabled = isLocked;
        // The colour is set for both cases, since a card may change from locked to uncollected.
        _uncollectedCardImage.Color = isLocked ? new Color(0.45f, 0.45f, 0.5f, 1) : Color.White;
        // A locked card with level 12 gets the unlock text with 12 filled in; int.MaxValue means
        // that no level unlocks it, so the special requirements are named instead.
        _uncollectedText.Show(
            !isLocked ? UI_NOT_FOUND
            : UnlockedAtLevel == int.MaxValue ? UI_SPECIAL_REQUIREMENTS
            : UI_UNLOCK_AT_LEVEL.CopyWithArguments(UnlockedAtLevel)
        );
    }
}
