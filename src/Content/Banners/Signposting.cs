/*
 * Registers two banner skeletons and a confetti effect as templates with pools, and describes how
 * they move. Register hands each skeleton's Build method to Add, whose template runs it when an
 * instance first needs the skeleton and gives later instances the same one. The Build methods
 * mostly chain Banner calls that end in Finish, which writes the enter, loop and exit animations.
 * The waves, the countdown and GO are animated directly on the builder instead, with their own
 * timings.
 */
using Brightoak.UI;
using Brightoak.ZelPooling;
using static Brightoak.Content.SkeletonBuilder;

namespace Brightoak.Content;

/// <summary>The two skeletons of the banners over a battle. The names of their prefixes, bones and slots are what the game asks for.</summary>
[Feature]
public static class Signposting
{
    public static void Register()
    {
        Add("UI/InGame/Signposting", BuildSinglePlayer);
        Add("UI/InGame/MultiplayerSignposting", BuildMultiplayer);

        // One EffectArt serves all confetti instances, since the template's closure keeps it.
        var art = new EffectArt();
        Templates.Add(LevelSkeletonAnimations.VictoryEffect, root => BuildConfetti(root, art));
        InitScene.AddPool(
            new ZQPoolEntry
            {
                Id = LevelSkeletonAnimations.VictoryEffect,
                AssetReference = LevelSkeletonAnimations.VictoryEffect,
                PreloadedPoolSize = 1,
            }
        );
    }

    private static void BuildConfetti(SceneObject root, EffectArt art)
    {
        var fx = new EffectBuilder(root, art).For(2.2f);
        foreach (
            var (sprite, hex, other) in (ReadOnlySpan<(string, string, string)>)
                [("fx_star", "FFD447", "FFFFFF"), ("fx_sparkle", "8ADCFF", "F0A8FF")]
        )
            fx.Particles(sprite)
                .Burst(26, 0.25f)
                .Around(60)
                .Speed(500, 1100)
                .Drag(2.6f)
                .Fall(380)
                .Size(22, 44)
                .Life(1.1f, 1.7f)
                .Turned(0, 360, -200, 200)
                .Tint(hex, other)
                .Grow((0, 0.5f), (0.1f, 1), (0.8f, 1), (1, 0));
        // It plays on the canvas, which the world's camera does not see.
        var drawers = root.AllInChildren<Drawer>(inactive: true);
        // Must come after the emitters are made, as it reaches only the drawers that exist by
        // then, inactive ones included.
        drawers.ForEach(static drawer => drawer.Object.Layer = Layers.UiParticles);
    }

    private static void Add(string poolId, Action<SkeletonBuilder> author)
    {
        Skeleton? skeleton = null;
        Templates.AddUi(
            poolId,
            root =>
            {
                // The variable outlives the call, so the first instance builds the skeleton and
                // the next ones reuse it. If it no longer exists, the next instance builds it
                // anew.
                if (!Exists(skeleton))
                {
                    var builder = new SkeletonBuilder();
                    author(builder);
                    skeleton = builder.Build(poolId);
                }
                root.Layer = Layers.Ui;
                root.Add<SkeletonView>().Skeleton = skeleton;
            }
        );
        InitScene.AddPool(
            new ZQPoolEntry
            {
                Id = poolId,
                AssetReference = poolId,
                PreloadedPoolSize = 2,
            }
        );
    }

    private static void BuildSinglePlayer(SkeletonBuilder s)
    {
        // The order of the chain also decides names, because Banner numbers emblems and ribbons by
        // the parts added so far. Light adds two, so the emblems become Victory_emblem2 to
        // Victory_emblem4 and the ribbon Victory_ribbon5.
        Triumph(new Banner(s, "Victory").Light("FFE27A")).Ribbon("red").Text("Victorious", "Victorious", 0.86f).Finish();
        // Lies at height 60, where Light puts the rays by default.
        s.Bone("VFX_root", 0, 60);
        // The skull starts at 0.3 s, while the swords are settling, and rests at 0.58 s, within
        // the entrance of 0.7 s.
        new Banner(s, "Loser")
            .Shade(Theme.Ink)
            .Emblem("large_icon_swords", 400, 0, 40)
            .Emblem("large_icon_skull", 250, 0, 30, 0.3f)
            .Finish();
        // The words have a bone each so that they are stamped in turn: Times rests at 0.05 + 0.25
        // = 0.3 s, and Up starts at 0.35 s and rests at 0.6 s.
        new Banner(s, "TimesUp")
            .Shade(Theme.Ink)
            .Emblem("large_icon_clock", 220, 0, 150)
            .Ribbon("purple")
            .Text("Times", "Times", 0.75f, x: -74)
            .Text("Up", "Up", 0.75f, delay: 0.35f, x: 131)
            .Finish();
        new Banner(s, "Prepare")
            .Emblem("large_icon_swords", 240, 0, 125)
            .Ribbon("blue")
            .Text("PrepareBattle", "PrepareForBattle", 0.8f)
            .Finish();
        new Banner(s, "BossBattle")
            .Light("FF5A3C")
            .Emblem("large_icon_skull", 240, 0, 140)
            .Ribbon("purple")
            .Text("Banner", "BannerText", 1.6f)
            .Finish();
        // Above the boss, whom the camera shows in the middle.
        new Banner(s, "BossName")
            .Emblem("large_icon_skull", 110, 0, 252)
            .Ribbon("purple", 640, 178)
            .Text("BossName", "BossName", 0.72f, 178)
            .Finish();
        new Banner(s, "FinalFight")
            .Light("FFA23C")
            .Emblem("large_icon_flame", 230, 0, 130)
            .Ribbon("red")
            .Text("FinalFight", "FinalFight", 0.9f)
            .Finish();
        new Banner(s, "Tutorial").Emblem("large_icon_book", 220, 0, 130).Ribbon("green").Text("Tutorial", "Tutorial2", 0.8f).Finish();
        AddWaves(s);
    }

    /// <summary>
    /// The delays stagger the emblems. Each takes 0.28 s to settle, so the trophy rests at 0.42 +
    /// 0.28 = 0.7 s, exactly the length of Banner's entrance; a longer delay would run past its
    /// end.
    /// </summary>
    private static Banner Triumph(Banner banner, float y = 0) =>
        banner
            .Emblem("large_icon_swords", 190, -190, y + 120, 0.22f, 12)
            .Emblem("large_icon_swords", 190, 190, y + 120, 0.32f, -12)
            .Emblem("large_icon_trophy", 270, 0, y + 150, 0.42f);

    /// <summary>Announces the waves, and with each update the one whose number is in the slot "WaveNumber". In between nothing is seen.</summary>
    private static void AddWaves(SkeletonBuilder s)
    {
        // Sits 23 lower, about the 3% of its width by which Banner.Ribbon lowers its own.
        var ribbon = s.Sprite("Wave_ribbon", "signpost_red", 760, 0, -23);
        var incoming = s.Bone("WavesIncoming", 0, 0, 0.8f, "Waves", "Incoming");
        var wave = s.Bone("Wave", 0, 0, 0.8f, "Wave");
        var counter = s.Bone("WaveCounter", 0, 0, 1, "WaveCounter_Wave");
        var number = s.Number("WaveNumber", 20, 200, 0, -150);
        var hidden = Curve.Lines((0, 0));
        // Reaches 0 at 1.8 s, the length of both animations that use it, so nothing is left
        // standing when they end.
        var shown = Curve.Lines((0, 0), (0.15f, 1), (1.55f, 1), (1.8f, 0));
        var pop = Curve.Smooth((0, 0.3f), (0.2f, 1.1f), (0.32f, 1));
        // Keys all five parts in each animation, those not passed in at alpha 0, so that a part
        // shown by the animation before cannot linger. Without arguments it hides everything,
        // which is all that Wave_exit does.
        Move[] Showing(params Part[] parts) =>
            [
                .. new[] { ribbon, incoming, wave, counter, number }.Select(part => new Move(
                    part,
                    pop,
                    parts.Contains(part) ? shown : hidden
                )),
            ];
        s.Animate("Wave_enter", 1.8f, Showing(ribbon, incoming));
        // The event comes at 0.01 s, when the number has only 0.01 / 0.15, or about 7%, of its
        // opacity.
        s.Animate("Wave_update", 1.8f, Showing(ribbon, wave, number), new SkeletonEvent(0.01f, "update"));
        s.Animate("Wave_exit", 0.01f, Showing());
    }

    private static void BuildMultiplayer(SkeletonBuilder s)
    {
        // Moves the whole Winner banner down: the rays and VFX_root land at 60 - 75 = -15, the
        // trophy at 150 - 75 = 75.
        const float Lower = 75;
        // A player's ribbon and info start from the same offset, so they slide as one. They
        // overshoot by 3% of it, 24 units, and rest at 0.4 s, just when Versus becomes fully
        // opaque.
        new Banner(s, "Versus")
            .Shade(Theme.Ink)
            .Slide(s.Sprite("Player1_ribbon", "signpost_blue", 740, 0, -192), -800)
            .Slide(s.Bone("Player1_info", 0, -170), -800)
            .Slide(s.Sprite("Player2_ribbon", "signpost_red", 740, 0, 148), 800)
            .Slide(s.Bone("Player2_info", 0, 170), 800)
            .Text("Versus", "Versus/VS", 1.5f, 0, 0.3f)
            .Finish();
        // Without loops the entrance lasts 1.1 s and no GetReady_loop is written, though
        // GetReady_exit still is.
        new Banner(s, "GetReady").Ribbon("gold").Text("GetReady", "GetReady", 0.9f).Finish(loops: false);
        // Below the opponent's speech bubble.
        Triumph(new Banner(s, "Winner").Light("FFE27A", 60 - Lower, "Flash_Rotate"), -Lower)
            .Ribbon("red", y: -Lower)
            .Text("Victory", "Victory/Victory", 1.55f, -Lower)
            .Finish();
        s.Bone("VFX_root", 0, 60 - Lower);
        // The prefix Loser is used in both skeletons without a clash, as each has its own builder.
        new Banner(s, "Loser")
            .Shade(Theme.Ink)
            .Emblem("large_icon_skull", 220, 0, 135)
            .Ribbon("grey")
            .Text("Lose", "Victory/Youlost", 1.5f)
            .Finish();

        var echo = s.Number("Counter01_Echo", 3, 340);
        var digit = s.Number("Counter01", 3, 340);
        // The echo fades in to half by 0.12 s, when the digit lands at 0.95 of its size, then
        // doubles in size while it vanishes. Both end at alpha 0, so the countdown leaves nothing
        // to clear away.
        s.Animate(
            "Countdown_enter",
            0.6f,
            [
                new(echo, Curve.Smooth((0, 1), (0.12f, 1), (0.5f, 2)), Curve.Lines((0, 0), (0.12f, 0.5f), (0.5f, 0))),
                new(
                    digit,
                    Curve.Smooth((0, 1.9f), (0.12f, 0.95f), (0.2f, 1), (0.6f, 0.85f)),
                    Curve.Lines((0, 0), (0.08f, 1), (0.48f, 1), (0.6f, 0))
                ),
            ]
        );
        var flash = s.Sprite("GO_rays", "signpost_burst", 900, tint: Color.FromHex("FFE27A"));
        // The rays and the letters share this curve, so they vanish together at 0.8 s, the end of
        // the animation.
        var visible = Curve.Lines((0, 0), (0.06f, 1), (0.55f, 1), (0.8f, 0));
        // G and O are slots of one bone, so both letters scale as a single word.
        s.Animate(
            "GO_enter",
            0.8f,
            [
                new(flash, Curve.Smooth((0, 0.2f), (0.25f, 1), (0.8f, 1.2f)), visible, Turn: Curve.Lines((0, 0), (0.8f, -30))),
                new(
                    s.Bone("GO", 0, 0, 0.85f, "G", "O"),
                    Curve.Smooth((0, 0.3f), (0.12f, 1.15f), (0.22f, 1), (0.55f, 1), (0.8f, 1.4f)),
                    visible
                ),
            ]
        );
    }
}
