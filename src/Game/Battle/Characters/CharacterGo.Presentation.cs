// How a character is shown.
public abstract partial class CharacterGo
{
    public enum UiOwnerTypes
    {
        Normal = 0,
        Boss = 1,
        Hero = 2,
    }

    public enum UiOwnerAttitude
    {
        Friendly = 0,
        Hostile = 1,
    }

    public enum UiSpecialGfx
    {
        None = 0,
        Armored = 1,
    }

    protected Proto.CharacterTypeId _typeId = (Proto.CharacterTypeId)(-1);
    protected CharacterDef? _def;
    protected CharacterRenderer? _charRender;
    protected HealthBar? _healthbar;

    public Proto.CharacterTypeId TypeId => _typeId;
    public CharacterDef? Def => _def;

    /// <summary>On both sides: a server times the poses with it.</summary>
    public CharacterRenderer? Renderer => _charRender;

    /// <summary>On clients only, like the visual tweaks.</summary>
    public HealthBar? HealthBar => _healthbar;

    public VisualTweaksComponent? VisualTweaks { get; protected set; }
}
