using Brightoak.UI;

namespace LevelUi;

/// <summary>Both players with the health of their castles and towers, and the button that recalls the squad.</summary>
public sealed class CastleConquestUi : LevelUiBase, ITemplate
{
    private sealed class Base(LevelUiHealthBar bar)
    {
        private float _oldValue = -1;

        public void Flash() => bar.DoFlash(FLASH_TIME);

        public void Set(float value, bool flashOnChange)
        {
            bar.SetProgress(value, -1);
            if (flashOnChange && _oldValue >= 0 && value != _oldValue)
                Flash();
            _oldValue = value;
        }
    }

    private sealed record Info(Base Castle, Base Tower, Label PlayerName, PlayerIcon PlayerIcon, UiRect InfoAnchor);

    public const float FLASH_TIME = 0.6f;

    private readonly List<Info> _infos = [];

    public ScalingButton RecallButton { get; private set; } = null!;

    /// <summary>Covers the button for what is left of the cooldown.</summary>
    public UiImage RecallDial { get; private set; } = null!;

    public void Build(UiRect root)
    {
        root.Stretch();
        AddPlayer(root, Tone.Blue);
        AddPlayer(root, Tone.Red);

        RecallButton = root.IconButton("icon_castle", ButtonRole.Primary, 96).At(Anchor.BottomRight, -20, BottomLayoutDef.Height + 8);
        RecallDial = RecallButton.Face().FilledImage("rounded", 88, radial: true).Tinted(Theme.Ink.WithAlpha(0.6f));
        // As before the first recall, until the fight begins and the mode sets both.
        RecallDial.Fill = 1;
        RecallButton.Interactable = false;
        RecallButton.Face().Text(TextRole.Number, LocalizationEntries.UI_RECALL).FontSize(22).At(Anchor.Bottom, 0, -6);
    }

    public UiRect GetPlayerInfoAnchor(int idx) => _infos[idx].InfoAnchor;

    /// <summary>The first value never flashes.</summary>
    public void SetCastleHealthValue(int idx, float value, bool flashOnChange) => _infos[idx].Castle.Set(value, flashOnChange);

    public void SetTowerHealthValue(int idx, float value, bool flashOnChange) => _infos[idx].Tower.Set(value, flashOnChange);

    public void FlashCastleHealthBar(int idx) => _infos[idx].Castle.Flash();

    public void FlashTowerHealthBar(int idx) => _infos[idx].Tower.Flash();

    public void SetPlayerInfo(
        int idx,
        string playerName,
        int level,
        Proto.PlayerIconId playerIconId,
        Proto.PlayerIconFrameId playerIconFrameId
    )
    {
        _infos[idx].PlayerName.Text = playerName;
        _infos[idx].PlayerIcon.Setup(playerIconId, playerIconFrameId);
    }

    /// <summary>Moves the button down beside the cards, where the emote button otherwise is.</summary>
    public void SetRecallButtonToLowerPos() => RecallButton.At(Anchor.BottomRight, -20, 216);

    private void AddPlayer(UiRect root, Tone tone)
    {
        var column = root.PlayerPlate(_infos.Count, out var icon, out var name, out var anchor);
        _infos.Add(new Info(AddBar("icon_castle", 236, 30), AddBar("icon_shield", 150, 22), name, icon, anchor));

        Base AddBar(string symbol, float width, float height)
        {
            var bar = column.HealthBar(tone, width, height);
            var isLeft = _infos.Count == 0;
            // The bar empties towards its badge.
            bar._healthBarFront!.Object.Rect.Pivot = new Vec2(isLeft ? 0 : 1, 0.5f);
            var badge = bar.Object.Rect.Image("rounded", height + 8).At(isLeft ? Anchor.Left : Anchor.Right);
            badge.Object.Rect.Image(symbol, height + 2);
            return new Base(bar);
        }
    }
}
