/// <summary>One switch of how a <see cref="CardBasic"/> draws its card. Options are immutable and may be shared.</summary>
public sealed class CardLayoutOption(CardLayoutOption.Type type, object value)
{
    /// <summary>
    /// Decides what value holds: the matching enum for CardNameFormat, LevelUpArrowMode,
    /// NotificationIcon and SpecialGraphics, and a bool for the other five.
    /// </summary>
    public enum Type
    {
        ShowCardName = 0,
        CardNameFormat = 1,
        LevelUpArrowMode = 2,
        NotificationIcon = 3,
        ShowAmount = 4,
        ShowMaxLevel = 5,
        ShowToastOnClick = 6,
        SpecialGraphics = 7,
        DontCenterImageIfNoText = 8,
    }

    public enum NameFormat
    {
        Normal = 0,
        UpperCase = 1,
    }

    /// <summary>
    /// In LevelOfCardBar, AlwaysShow needs just a next level, while OnlyWhenUpdateIsAvailable also
    /// needs enough copies. The latter makes the bar start at the full count, without room for a
    /// count-up.
    /// </summary>
    public enum ELevelUpArrowMode
    {
        AlwaysShow = 0,
        OnlyWhenUpdateIsAvailable = 1,
        Hidden = 2,
    }

    public enum NotificationIconMode
    {
        IfValid = 0,
        HideAlways = 1,
        AlwaysShow = 2,
    }

    public enum SpecialGraphics
    {
        None = 0,
        PlayerIcon = 1,
    }

    public readonly Type type = type;
    /// <summary>
    /// Untyped, so a reader has to cast it according to type. Create options through the factory
    /// methods below, whose parameter types keep the two matched; a new Type entry needs its own
    /// factory and a reader that casts to the same type.
    /// </summary>
    public readonly object value = value;

    public static CardLayoutOption ShowCardName(bool show) => new(Type.ShowCardName, show);

    public static CardLayoutOption CardNameFormat(NameFormat format) => new(Type.CardNameFormat, format);

    public static CardLayoutOption LevelUpArrowMode(ELevelUpArrowMode mode) => new(Type.LevelUpArrowMode, mode);

    public static CardLayoutOption CardNotificationIconMode(NotificationIconMode mode) => new(Type.NotificationIcon, mode);

    public static CardLayoutOption ShowAmount(bool show) => new(Type.ShowAmount, show);

    public static CardLayoutOption ShowMaxLevel(bool show) => new(Type.ShowMaxLevel, show);

    public static CardLayoutOption ShowToastOnClick(bool show) => new(Type.ShowToastOnClick, show);

    public static CardLayoutOption SpecialGraphicsMode(SpecialGraphics gfx) => new(Type.SpecialGraphics, gfx);

    public static CardLayoutOption DontCenterImageIfNoText(bool dontCenter) => new(Type.DontCenterImageIfNoText, dontCenter);
}
