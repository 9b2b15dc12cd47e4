using System.Text.RegularExpressions;
using Brightoak.UI;
using LevelUi;

/// <summary>Reads a battle's screen as its player does, with what only colours and bars tell.</summary>
internal static partial class BattleScreenReader
{
    /// <summary>Portraits, cards and floating texts, which have lines of their own.</summary>
    [GeneratedRegex(@"<frame_|^<hud_mana> \| \d+$|^[\d |]+$|^<fx_plus>")]
    private static partial Regex Described { get; }

    /// <summary>Effects of ordinary fighting.</summary>
    [GeneratedRegex("Impact|Trail|Slash|Stomp|Burst|Death")]
    private static partial Regex OfBlows { get; }

    private static readonly string[] s_soundStates =
    [
        "ST_GameState",
        "ST_LevelState",
        "ST_LevelType",
        "ST_Music",
        "ST_Environment",
        "ST_Stinger",
    ];

    public static string ReadMusic() =>
        $"music: {string.Join(", ", s_soundStates.Select(Audio.GetState).Where(static state => state != "None"))}";

    public static List<string> Read(ClientLevelScene scene)
    {
        var bottom = scene.GetBottomLayoutDef;
        var floating = All<ZQFloatingText>(null).Where(static text => text.ActiveAndEnabled).ToList();
        return
        [
            .. ScreenReader.Read(null).Where(line => !Described.IsMatch(line) && !floating.Exists(text => text.Text.Text == line)),
            .. floating.Select(static text => $"floating {Tone(text.Text.Color)}: {text.Text.Text}"),
            .. All<LevelUiHealthBar>(scene.LevelUi)
                .Where(static bar => bar.ActiveAndEnabled)
                .Select((bar, index) => $"bar {index + 1}: {Describe(bar)}"),
            .. bottom.LevelHeroPortraits.Where(static portrait => portrait.IsInUse()).Select(Describe),
            .. bottom.SpellCardSlots.Select(static (card, index) => $"card {index + 1}: {card.Spell?.Def.Id}, {card.CurrentState}"),
            $"mana drop {Percent(All<UiImage>(bottom).Find(static image => image is { Type: ImageType.Filled, Sprite.Name: { } name } && name.EndsWith("hud_mana"))?.Fill ?? 0)}",
            $"next card: {bottom.NextSpellCardSlot.Spell?.Def.Id}",
            .. Clock.Scale == 1 ? [] : new[] { FormattableString.Invariant($"speed: {Clock.Scale:0.0}") },
            ReadMusic(),
            .. All<EmoteBubble>(null).Where(static bubble => bubble.ActiveAndEnabled).Select(static bubble => $"{bubble.Object.Name}"),
            .. scene
                .Effects.Lent.Where(static effect => effect.IsPlaying() && !OfBlows.IsMatch(effect.Object.Name))
                .Select(static effect => $"effect {effect.Object.Name.Replace("(Clone)", "")}")
                .Distinct()
                .Order(StringComparer.Ordinal),
            .. scene
                .Registry.AllCharacters.Where(static who => Exists(who) && who.IsActiveAndNotDead())
                .GroupBy(Describe, static who => $"{who.TypeId} {LevelOf(who.HealthBar)}".Trim())
                .Select(static group =>
                    $"{group.Key}: {string.Join(", ", group.CountBy(static name => name).Select(static name => name.Value == 1 ? name.Key : $"{name.Value} {name.Key}"))}"
                ),
        ];
    }

    private static List<T> All<T>(Component? root)
        where T : Component
    {
        List<T> found = [];
        if (root is null)
            FindAll(found);
        else
            root.Object.AllInChildren(found);
        return found;
    }

    private static string Describe(LevelUiHealthBar bar)
    {
        var front = bar._healthBarFront!;
        var share = front.Type == ImageType.Filled ? front.Fill : front.Object.Rect.Size.x / front.Transform.Parent!.Object.Rect.Size.x;
        return $"{Percent(share)}, {front.Sprite?.Name.Split('/')[^1]}";
    }

    private static string Describe(LevelHeroPortrait portrait)
    {
        var hero = portrait.Hero!;
        var parts = new List<UiImage>();
        portrait.Object.AllInChildren(parts);
        var marks = parts
            .Where(static part =>
                part is { Enabled: true, RenderAlpha: > 0.05f } && part.Object.Name is "hud_hurt" or "hud_ready" or "icon_lock"
            )
            .Select(static part => part.Object.Name);
        var bars = parts
            .FindAll(static part => part.Transform.Parent?.Object.Name == "Track")
            .ConvertAll(static part => part.Object.Rect.AnchorMax.x);
        var charge = bars[1] switch
        {
            <= 0 => "empty",
            >= 1 => "charged",
            _ => "charging",
        };
        return $"portrait of {hero.TypeId}: {string.Join(", ", marks.Prepend(charge).Prepend(Percent(bars[0])))}";
    }

    private static string Describe(CharacterGo who)
    {
        var marks = new List<SpriteDrawer>();
        who.Object.AllInChildren(marks);
        var ground = marks
            .Where(static mark => mark.Enabled && mark.Color.a > 0.05f && mark.Object.Name is "Side" or "Reticule" or "Charge")
            .Select(static mark => $"{mark.Object.Name.ToLowerInvariant()} {Tone(mark.Color)}");
        var bar = who.HealthBar is { _healthProgress: { IsVisible: true } progress }
            ? $", {progress._frontRenderer.SpriteRenderer.Sprite?.Name.Split('/')[^1]} {Percent(progress._frontRenderer.SpriteRenderer.Transform.LocalScale.x)}"
            : "";
        SpriteDrawer[] icons = who.HealthBar is { } over
            ? [.. over._sideEffectIcons, over._bossCrownRenderer, over._levelBoxRenderer.SpriteRenderer]
            : [];
        bar += string.Concat(
            icons
                .Where(static icon => icon is { ActiveAndEnabled: true, Sprite: not null })
                .Select(static icon => icon.Sprite!.Name.Split('/')[^1])
                .Where(static icon => icon != "level_enemy")
                .Select(static icon => $", {icon}")
        );
        return $"{string.Join(", ", ground)}{bar}{(who.Renderer.CharOffsetY == 0 ? "" : ", in the air")}{DescribeTint(who)}";
    }

    /// <summary>Those who are aimed at shine, and those who come or go are faint.</summary>
    private static string DescribeTint(CharacterGo who)
    {
        var tint = who.Visuals.Sprite?.Params.GetColor("_Color") ?? Color.White;
        return tint.r > 1.1f ? ", shining"
            : tint.a < 0.9f ? ", faint"
            : "";
    }

    private static string? LevelOf(HealthBar? bar) => bar?._levelText is { ActiveAndEnabled: true } label ? label.Text : null;

    private static string Percent(float share) => $"{10 * MathF.Round(share * 10):0} %";

    private static string Tone(Color color) =>
        MathF.Max(color.r, MathF.Max(color.g, color.b)) - MathF.Min(color.r, MathF.Min(color.g, color.b)) < 0.1f ? "grey"
        : color.r >= color.g && color.r >= color.b ? (color.g > 0.6f * color.r ? "yellow" : "red")
        : color.g >= color.b ? (color.b > 0.8f * color.g ? "turquoise" : "green")
        : "blue";
}
