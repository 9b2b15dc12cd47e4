/*
 * Shows titles, skeleton banners, speech bubbles, tagged effects and UI elements on a client. The
 * methods that take a reader pull their arguments straight from it, so the order of their reads is
 * the wire format and must match the sender. Banners live by id: StartBanner creates one,
 * UpdateBanner changes its animation and texts, StopBanner ends it, and ClearPresentation ends
 * whatever is left. Where ClientLevelScene is null, nothing is shown.
 */
using LevelData;
using Network;
using AttachedTextParams = LevelSkeletonAnimations.AttachedTextParams;

/// <summary>What a client shows when a level trigger asks for it.</summary>
public sealed partial class LevelGo
{
    /// <summary>
    /// Object initialisers run in written order, so moving a property here changes which value it
    /// gets from the reader.
    /// </summary>
    private void ShowTitle(TypedBinaryReader r) =>
        ClientLevelScene?.DisplayLevelTriggerTitle(
            new TriggerEffect
            {
                Text = r.ReadString(),
                FontSize = r.ReadFloat(),
                FontColor = r.ReadString(),
                DisplayTime = r.ReadFloat(),
                TransitionIn = (TransitionType)r.ReadInt(),
                TransitionInTime = r.ReadFloat(),
                TransitionOut = (TransitionType)r.ReadInt(),
                TransitionOutTime = r.ReadFloat(),
            }
        );

    /// <summary>
    /// Reads all its arguments before it looks for a scene, so the reader has moved past them even
    /// when nothing is shown. The duration comes before the slots, again by the order of the
    /// initialiser.
    /// </summary>
    private void StartBanner(TypedBinaryReader r)
    {
        var skeleton = r.ReadString();
        var id = r.ReadString();
        var prefix = r.ReadString();
        var parameters = new LevelSkeletonAnimations.AnimationParams { DisplayDuration = r.ReadFloat(), Slots = ReadSlots(r) };
        if (ClientLevelScene is not { } scene)
            return;
        // The pattern doesn't match a null description, so a banner with an unlisted prefix still
        // plays its skeleton animation, only without stinger and texts.
        if (DescribeBanner(prefix) is (var stinger, var texts))
        {
            PlayStinger(stinger);
            // Does at the natural end of the animation what StopBanner does for an early stop.
            parameters.OnAnimationEndFn = static () => PlayStinger("");
            parameters.AttachedTexts = texts;
        }
        scene.SkeletonAnimations.DisplayLevelTriggerSkeletonAnim(skeleton, id, prefix, parameters);
    }

    private void UpdateBanner(TypedBinaryReader r)
    {
        var id = r.ReadString();
        var animation = r.ReadString();
        var slots = ReadSlots(r);
        if (ClientLevelScene is not { } scene)
            return;
        // The same localized word appears twice, on the Wave bone through WaveText and here on the
        // WaveCounter bone, in a narrower box moved along x and without the slot offset.
        var counter = BannerText("WaveCounter", "WaveCounter_Wave", LocalizationEntries.SKELETON_WAVE, 400, applySlotOffset: false);
        counter.Offset = new Vec3(-1.3626f, 0, 0);
        PlayStinger("st_stinger_level_wave_regular");
        scene.SkeletonAnimations.UpdateLevelTriggerSkeletonAnim(
            id,
            animation,
            new LevelSkeletonAnimations.AnimationParams { Slots = slots, AttachedTexts = [WaveText(), counter] }
        );
    }

    private void StopBanner(string id)
    {
        if (ClientLevelScene is not { } scene)
            return;
        PlayStinger("");
        scene.SkeletonAnimations.StopLevelTriggerSkeletonAnim(id);
    }

    /// <summary>
    /// Reads a count and then that many pairs. The key in the indexer is evaluated before the
    /// right-hand side, so the slot name comes first and its value second. A count of zero gives
    /// null rather than an empty dictionary, and a repeated name keeps its last value: the pairs a,
    /// x and a, y leave only a with y.
    /// </summary>
    private static Dictionary<string, string>? ReadSlots(TypedBinaryReader r)
    {
        Dictionary<string, string>? slots = null;
        for (var left = r.ReadCount(); left > 0; left--)
            (slots ??= [])[r.ReadString()] = r.ReadString();
        return slots;
    }

    /// <summary>
    /// Maps a banner's prefix to its stinger and the texts hung on its bones. The match is exact
    /// and case-sensitive, so "wave" finds nothing and gives null.
    /// </summary>
    private static (string Stinger, List<AttachedTextParams> Texts)? DescribeBanner(string prefix) =>
        prefix switch
        {
            "Prepare" => (
                "st_stinger_level_start_prepare",
                [BannerText("PrepareBattle", "PrepareForBattle", LocalizationEntries.SKELETON_PREPARE_BATTLE, 550)]
            ),
            "Wave" => (
                "st_stinger_level_wave_incoming",
                [
                    BannerText("WavesIncoming", "Waves", LocalizationEntries.SKELETON_WAVES, 550, applySlotOffset: false),
                    new AttachedTextParams
                    {
                        BoneId = "WavesIncoming",
                        SlotId = "Incoming",
                        LocalizedKey = LocalizationEntries.EMPTY,
                    },
                    WaveText(),
                ]
            ),
            "BossBattle" => (
                "st_stinger_level_wave_boss",
                [BannerText("Banner", "BannerText", LocalizationEntries.SKELETON_BOSS_BATTLE, 300, 180)]
            ),
            "FinalFight" => (
                "st_stinger_level_wave_finalfight",
                [BannerText("FinalFight", "FinalFight", LocalizationEntries.SKELETON_FINAL_FIGHT, 450)]
            ),
            "Tutorial" => ("st_stinger_level_tutorial", [BannerText("Tutorial", "Tutorial2", LocalizationEntries.SKELETON_TUTORIAL, 550)]),
            _ => null,
        };

    private static AttachedTextParams WaveText() => BannerText("Wave", "Wave", LocalizationEntries.SKELETON_WAVE, 410);

    /// <summary>
    /// Fills in what the banner texts share. Width depends on the banner, while the height stays at
    /// 160 unless given, as for the boss banner with its box of 300 by 180.
    /// </summary>
    private static AttachedTextParams BannerText(
        string bone,
        string slot,
        LocalizationGlobals.LocalizedKey key,
        float width,
        float height = 160,
        bool applySlotOffset = true
    ) =>
        new()
        {
            BoneId = bone,
            SlotId = slot,
            LocalizedKey = key,
            FontSizeMin = 30,
            FontSizeMax = 100,
            FontColor = Color.White,
            RectSize = new Vec2(width, height),
            ApplySlotOffset = applySlotOffset,
        };

    /// <summary>
    /// Without an audio handler this does nothing, so callers needn't check for one.
    /// </summary>
    private static void PlayStinger(string stinger) => GlobalAudioHandler.Instance?.HandleTitleAudio(stinger);

    /// <summary>
    /// Finds the speaker in the local player's own squad, by place when typeId is None and
    /// otherwise by type, where speakerIndex is ignored. With three heroes, index 5 finds nobody
    /// and no bubble appears.
    /// </summary>
    private void ShowSpeechBubble(string text, float duration, int speakerIndex, Proto.CharacterTypeId typeId)
    {
        if (LocalPlayer?.Squad.Members is not { } heroes)
            return;
        var speaker =
            typeId == Proto.CharacterTypeId.None
                ? heroes.ElementAtOrDefault(speakerIndex)
                : heroes.FirstOrDefault(hero => hero.TypeId == typeId && hero.IsActiveAndNotDead());
        // The search by type has already left out dead heroes, but the one by index hasn't, so the
        // check is needed here for both.
        if (Exists(speaker) && speaker.IsActiveAndNotDead())
            ClientLevelScene?.LevelUi?.DisplaySpeechBubble(text, duration, speaker);
    }

    private void SetUiElementActive(Proto.UIElementId id, bool active)
    {
        if (ClientLevelScene is null)
            return;
        // An unknown id is logged rather than thrown, so a wrong id in a trigger doesn't stop the
        // level.
        if (Init.ClientInterface.FindSceneObjectWithId(id) is { } element)
            element.SetActive(active);
        else
            Log.Level.Error($"CmdSetUiElementActive: Invalid UIElementId {id}");
    }

    /// <summary>
    /// Several markers may share a tag, and the effect is triggered at each of them.
    /// </summary>
    private void PlayAtMarkers(string effectId, string tag)
    {
        foreach (var marker in Map.effectMarkers)
        {
            if (marker.Tag == tag)
                ClientLevelScene?.Effects.TriggerEffect(effectId, marker.Position, -1);
        }
    }

    private void PlayOnCharacters(string effectId, string tag, bool attach)
    {
        if (ClientLevelScene?.Effects is not { } effects)
            return;
        foreach (var character in Registry.GetCharactersWithTag(tag).Where(static character => character.IsActiveAndNotDead()))
        {
            // The registry knows a radius and the effects take a diameter, so a character with
            // radius 0.5 passes 1.
            var diameter = 2 * character.CollisionObject.Radius;
            // An attached effect gets the character's Transform, a loose one only the position the
            // character has at this moment.
            if (attach)
                effects.TriggerEffect(effectId, character.Transform, Vec2.Zero, Vec2.Zero, diameter);
            else
                effects.TriggerEffect(effectId, character.Position, diameter);
        }
    }

    /// <summary>
    /// Stops banners by StopAll and not by id, so it needs no record of which ones are still
    /// running.
    /// </summary>
    private void ClearPresentation()
    {
        if (ClientLevelScene is not { } scene)
            return;
        PlayStinger("");
        scene.SkeletonAnimations.StopAll();
        scene.Shock.Clear();
        scene.ClearAllTriggerEffects();
    }
}
