/*
 * Sorts networked objects into numbered kinds and supplies the template for each kind. The two
 * lookups chain: GetType turns a live behaviour into a Type, and GetTemplate turns a Type into one
 * of the templates held in the component's properties. GetType is static, while GetTemplate needs
 * the component, which Instance finds and caches in s_instance. Both report an unknown input
 * through Complain and then return None or null, so callers must handle those results.
 */
using System.Diagnostics;

/// <summary>The kinds of replicated objects and the templates that they are created from.</summary>
public sealed class SyncedObjectTypes : Component
{
    /// <summary>
    /// A new kind needs a number here, a case in GetType, and a template property with a case in
    /// GetTemplate. Without the cases both lookups end in their error path.
    /// </summary>
    public enum Type
    {
        None = -1,
        Level = 1,
        Player = 2,
        Character = 3,
        OtherMagic = 4,
        PlayerMagic = 5,
        Director = 6,
        CheatManager = 7,
        CameraOperator = 8,
    }

    private static SyncedObjectTypes? s_instance;

    public Template? LevelGoTemplate { get; set; }
    public Template? PlayerGoTemplate { get; set; }
    public Template? CharacterServerGoTemplate { get; set; }
    public Template? CharacterClientGoTemplate { get; set; }
    public Template? PlayerMagicInstanceGoTemplate { get; set; }
    public Template? OtherMagicInstanceGoTemplate { get; set; }
    public Template? DirectorTemplate { get; set; }
    public Template? CheatManagerTemplate { get; set; }
    public Template? CameraOperatorTemplate { get; set; }

    /// <summary>
    /// Existence is checked on every read, so a cached component that is gone is replaced by a new
    /// search. The result is still null when the search finds nothing.
    /// </summary>
    public static SyncedObjectTypes? Instance => Exists(s_instance) ? s_instance : s_instance = FindFirst<SyncedObjectTypes>();

    public static Type GetType(NetworkBehaviour go)
    {
        ArgumentNullException.ThrowIfNull(go);
        switch (go)
        {
            case LevelGo:
                return Type.Level;
            case PlayerGo:
                return Type.Player;
            case CharacterGo:
                return Type.Character;
            case PlayerMagicInstanceGo:
                return Type.PlayerMagic;
            case OtherMagicInstanceGo:
                return Type.OtherMagic;
            case DirectorGo:
                return Type.Director;
            case CheatManagerGo:
                return Type.CheatManager;
            case CameraOperatorGo:
                return Type.CameraOperator;
        }
        Complain($"{go.GetType().FullName} is no kind of replicated object");
        return Type.None;
    }

    /// <summary>Returns the template of a client's replicas. The server's characters have a template of their own.</summary>
    public Template? GetTemplate(Type type)
    {
        switch (type)
        {
            case Type.Level:
                return LevelGoTemplate;
            case Type.Player:
                return PlayerGoTemplate;
            case Type.Character:
                return CharacterClientGoTemplate;
            case Type.OtherMagic:
                return OtherMagicInstanceGoTemplate;
            case Type.PlayerMagic:
                return PlayerMagicInstanceGoTemplate;
            case Type.Director:
                return DirectorTemplate;
            case Type.CheatManager:
                return CheatManagerTemplate;
            case Type.CameraOperator:
                return CameraOperatorTemplate;
        }
        // None gets here too, so passing on a failed GetType result logs a second error and
        // returns null.
        Complain($"There is no template for the kind {type} of replicated object");
        return null;
    }

    protected override void OnWake() => s_instance = this;

    private static void Complain(string text)
    {
        // Logged before the break, so the text is already written when the debugger stops.
        EngineLog.Write(LogLevel.Error, text);
        if (Debugger.IsAttached)
            Debugger.Break();
    }
}
