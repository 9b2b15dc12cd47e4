using Proto;
using GearPieceData = Proto.Player.Inventory.Types.GearPieceData;

namespace Brightoak.UI;

/// <summary>What the gear screens share in showing a piece.</summary>
internal static class GearDisplay
{
    public static readonly LocalizationGlobals.LocalizedKey LevelKey = new("GeneralTexts", "ui:gear_level_of_max", 1, 1);

    /// <summary>Only for pieces that come from the gear lists, which leave out what has no definition.</summary>
    public static GearDef Def(this GearPieceData piece) =>
        World.GetGearDef(piece.Id) ?? throw new KeyNotFoundException($"Missing gear definition {piece.Id}");

    /// <summary>False for an empty slot, and for gear that this client does not know.</summary>
    public static bool IsShowable([System.Diagnostics.CodeAnalysis.NotNullWhen(true)] this GearPieceData? piece) =>
        piece is { Id: not GearPiece.Types.GearId.Empty } && World.GetGearDef(piece.Id) is not null;

    public static int MaxLevel(this GearPieceData piece) => Init.Instance.MetaGame.GetMaxGearLevel(piece.Def().Rarity);

    public static StatBonusDef[] AllBonuses(this GearDef def) => [def.Bonuses, def.SecondaryBonuses, def.TertiaryBonuses];

    /// <summary>One line for each stat; empty if the bonus has none.</summary>
    public static string StatText(StatBonusDef bonus, int level = 1) =>
        StatsOutputTools.CreateString(StatBonusDef.GenerateLeveledUpBonusDef(bonus, level)).TrimEnd();

    /// <summary>Whether the piece widens areas and the hero has none that could grow.</summary>
    public static bool WidensNothingFor(this GearDef gear, CharacterTypeId hero) =>
        gear.AllBonuses().Any(static bonus => bonus.AbilityAreaSizePercent > 0)
        && hero.GetCharacterDef() is { } def
        && !HasAreaToWiden(def.SpecialAbility)
        && !HasAreaToWiden(StatsOutputTools.FindRegularAttack(def));

    public static LocalizationGlobals.LocalizedKey TypeKey(GearPiece.Types.GearType type) =>
        new(LocalizationGlobals.LOC_METAGAME_TEXTS, LocalizationGlobals.GetGearTypeLocalizedKey(type));

    public static void Load(this UiImage image, string address) =>
        Init.Instance.LoadSpriteFromAddress(image, address, releaseAfterLoad: true);

    public static void ShowRarity(this LocalizedRichText label, Rarity rarity) =>
        label.Show(LocalizationGlobals.GetLocalizedKey(rarity)).Color = ((Color)rarity.GetRarityColor()).WithAlpha(1);

    /// <param name="shape">"card" or "frame".</param>
    public static void ShowRarity(this UiImage image, string shape, Rarity rarity) => image.SetArt($"{shape}_{rarity}".ToLowerInvariant());

    public static void ShowElement(this UiImage image, ElementalType element)
    {
        image.Enabled = element != ElementalType.Neutral;
        if (image.Enabled)
            image.Load(Globals.GetElementSpriteAddressByType(element, TokenType.Essence));
    }

    /// <summary>Stands in for the wearer's portrait while a piece lies in the bag.</summary>
    public static UiImage NoOwnerMark(this UiRect parent, float width, float height)
    {
        var slot = parent.Image("slot", width, height).Named("No owner");
        slot.Object.Rect.Image("icon_bag", width * 0.8f).Tinted(Color.White.WithAlpha(0.7f));
        return slot;
    }

    public static void ShowOwner(this UiImage image, CharacterTypeId hero)
    {
        image.Enabled = hero != CharacterTypeId.None;
        if (image.Enabled)
            Init.SetSprite(image, hero.GetHeroCharacterAsset()?.portrait);
    }

    /// <summary>Clears the piece's new mark. Returns false if it had none.</summary>
    public static bool ConsumeNewMark(this GearPieceData piece)
    {
        if (Init.Instance.Player.Inventory.NewItems?.GearUids.Contains(piece.Uid) != true)
            return false;
        Init.Instance.MetaGame.ConsumeNewItems(new() { GearUids = { piece.Uid } });
        return true;
    }

    public static void PlaySound(string what) => AudioWrappers.Core.AudioWrapper.Instance?.PostEvent("play_ui_progress_gear_" + what);

    /// <summary>A spell for a single target has an area, too, in which it looks for the target.</summary>
    private static bool HasAreaToWiden(AbilityDef? ability) =>
        ability is not null && ability.GetCatchArea().CanGrow() && ability.GetPowerDef()?.SpellId.GetSpellAssetDef()?.TargetCap != 1;
}
