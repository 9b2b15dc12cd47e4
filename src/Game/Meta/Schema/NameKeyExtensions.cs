using Brightoak.UI;
using Proto;
using static LocalizationGlobals;

/// <summary>The text keys under which things of the game configuration are named.</summary>
public static class NameKeyExtensions
{
    extension(Campaign.Types.Area area)
    {
        /// <summary>Built once for each area object.</summary>
        public LocalizedKey LocalizedTitle =>
            (LocalizedKey)(
                area.TitleKey ??=
                    area.Title == "" ? AppTexts.MetaGame("poi:" + area.Id) : LocalizedKey.FromFullId(area.Title, LOC_METAGAME_TEXTS)
            );
    }

    public static LocalizedKey GetNameLocalizedKey(this Proto.Config.Stone stone) => AppTexts.MetaGame(stone.Name);

    public static LocalizedKey GetNameLocalizedKey(this EventCurrencyDefinition currency) => AppTexts.MetaGame(currency.DisplayedName);

    public static LocalizedKey GetNameLocalizedKey(this TimedCurrencyDefinition currency) => AppTexts.MetaGame(currency.DisplayedName);
}
