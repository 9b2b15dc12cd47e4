using Network;

/// <summary>What an act needs to start. It is replicated with the act switch.</summary>
public class ActParameters(ActParameters.Type type)
{
    public enum Type : byte
    {
        Default = 0,
        AttackActs = 1,
        Idle = 2,
        GhostHoverAroundTarget = 3,
        MiniCut = 4,
        Movement = 5,
        Teleport = 6,
        Emote = 7,
        None = 255,
    }

    public static readonly ActParameters Default = new(Type.Default);

    /// <summary>Factories for the parameters that a client reads. A type without one is a stream error.</summary>
    public static readonly IReadOnlyDictionary<Type, Func<ActParameters>> Construct = new Dictionary<Type, Func<ActParameters>>
    {
        [Type.Default] = static () => Default,
        [Type.Idle] = static () => new IdleActParameters(),
        [Type.GhostHoverAroundTarget] = static () => new GhostHoverAroundTargetActParameters(),
        [Type.AttackActs] = static () => new AttackActParameters(),
        [Type.MiniCut] = static () => new MiniCutActParameters(),
        [Type.Movement] = static () => new MovementActParameters(),
        [Type.Teleport] = static () => new AttackActParameters(),
        [Type.Emote] = static () => new EmoteActParameters(),
    };

    public readonly Type TheType = type;

    public virtual void Pack(TypedBinaryWriter w) { }

    /// <param name="resolver">Looks up the objects that the parameters refer to.</param>
    public virtual void Unpack(TypedBinaryReader r, NetworkBehaviour resolver) { }
}
