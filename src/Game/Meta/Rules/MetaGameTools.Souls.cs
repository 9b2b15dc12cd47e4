using Proto;
using Proto.Config;
using OwnedSoul = Proto.Player.Inventory.Types.HeroSoul;

public sealed partial class MetaGameTools
{
    public static HeroBackstory? GetHeroBackstory(CharacterTypeId hero) =>
        Current.Config.HeroBackstories.HeroBackstories_.FirstOrDefault(story => story.Hero == hero);

    public OwnedSoul? GetSoulBoundToHero(CharacterTypeId id) => OwnedSouls.FirstOrDefault(soul => soul.BoundToHero == id);

    public bool HasEmptySoulSlots() => FreeSoulSlots > 0;

    public HeroSoul? GetHeroSoulDef(HeroSoulId id) => Config.HeroSouls.HeroSouls_.FirstOrDefault(soul => soul.Id == id);

    public SoulTiers.Types.SoulCapture? GetCaptureInfo(SoulCaptureType captureType) =>
        Config.SoulTiers.SoulCapture.FirstOrDefault(capture => capture.CaptureType == captureType);

    public SoulTiers.Types.SoulQualityInfo? GetQualityInfo(SoulQuality q) =>
        Config.SoulTiers.SoulQualityInfo.FirstOrDefault(info => info.Quality == q);

    public List<HeroSoulId> GetSoulsInTier(int tier) =>
        [.. Config.SoulTiers.Tiers.FirstOrDefault(entry => tier >= 0 && entry.Tier == tier)?.AvailableSouls ?? []];

    /// <summary>Returns the quality that all options share, or <see cref="SoulQuality.Invalid"/>.</summary>
    public SoulQuality GetSoulQualityIfSame(Chest.Types.SpecialSoulsReward specialSoulsReward) =>
        CommonQuality(
            specialSoulsReward.Options.Select(option => GetHeroSoulDef(option.Id)).OfType<HeroSoul>().Select(soul => soul.Quality)
        );

    /// <inheritdoc cref="GetSoulQualityIfSame(Chest.Types.SpecialSoulsReward)"/>
    public SoulQuality GetSoulQualityIfSame(Chest.Types.SpecialQualitySoulReward specialSoulsReward) =>
        CommonQuality(specialSoulsReward.Options.Select(option => option.Quality));

    private static SoulQuality CommonQuality(IEnumerable<SoulQuality> qualities) =>
        qualities.SkipWhile(quality => quality == SoulQuality.Invalid).Distinct().ToList() is [var only] ? only : SoulQuality.Invalid;
}
