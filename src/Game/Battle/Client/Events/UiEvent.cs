using Network;
using static CombatMaths;
using static LocalizationGlobals;

/// <summary>A message about a moment of the battle, shown as a title to the teams that it is meant for.</summary>
public sealed class UiEvent
{
    public enum EventType
    {
        Dev = 0,
        Game = 1,
    }

    public enum DisplayType
    {
        LevelTriggerTitleDefault = 0,
    }

    public const float DefaultDuration = 2;

    private string _unlocalizedText = "";
    private string _locTableEntry = "";
    private UiEventArg[] _args = [];

    /// <summary>Players see only game events.</summary>
    public EventType Type { get; private init; }
    public DisplayType Display { get; private init; }
    public TeamId Recipient { get; private init; } = TeamId.Everyone;
    public float Duration { get; private init; }

    public static UiEvent Default(TeamId recipient, string locTableEntry, params UiEventArg[] args) =>
        Default(recipient, locTableEntry, DefaultDuration, args);

    public static UiEvent Default(TeamId recipient, string locTableEntry, float duration, params UiEventArg[] args) =>
        new()
        {
            Type = EventType.Game,
            Recipient = recipient,
            _locTableEntry = locTableEntry,
            Duration = duration,
            _args = args,
        };

    public static UiEvent DefaultUnlocalized(TeamId recipient, string unlocalizedText, params UiEventArg[] args) =>
        DefaultUnlocalized(recipient, unlocalizedText, DefaultDuration, args);

    public static UiEvent DefaultUnlocalized(TeamId recipient, string unlocalizedText, float duration, params UiEventArg[] args) =>
        new()
        {
            Type = EventType.Game,
            Recipient = recipient,
            _unlocalizedText = unlocalizedText,
            Duration = duration,
            _args = args,
        };

    public static UiEvent Dev(TeamId recipient, string devText) =>
        new()
        {
            Recipient = recipient,
            _unlocalizedText = devText,
            Duration = DefaultDuration,
        };

    public static UiEvent Deserialize(TypedBinaryReader r) =>
        new()
        {
            Type = (EventType)r.ReadInt(),
            Display = (DisplayType)r.ReadInt(),
            Recipient = (TeamId)r.ReadUInt(),
            _unlocalizedText = r.ReadString(),
            _locTableEntry = r.ReadString(),
            Duration = r.ReadFloat(),
            _args = [.. Enumerable.Repeat(r, r.ReadCount()).Select(UiEventArg.Deserialize)],
        };

    public void Serialize(TypedBinaryWriter w)
    {
        w.WriteInt((int)Type);
        w.WriteInt((int)Display);
        w.WriteUInt((uint)Recipient);
        w.WriteString(_unlocalizedText);
        w.WriteString(_locTableEntry);
        w.WriteFloat(Duration);
        w.WriteInt(_args.Length);
        foreach (var arg in _args)
            arg.Serialize(w);
    }

    public LocalizedKey ResolveToLocalizationKey(LevelGo level) =>
        new(LOC_METAGAME_TEXTS, _locTableEntry, Array.ConvertAll(_args, arg => arg.ResolveToLocalizationArg(level)));

    public string ResolveToString(LevelGo level)
    {
        if (!Enum.IsDefined(Type))
            return "";
        return _unlocalizedText != "" ? _unlocalizedText : ResolveToLocalizationKey(level).GetLocalizedString();
    }
}
