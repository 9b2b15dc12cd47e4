using Network;

/// <summary>The aim with which an attack starts.</summary>
public sealed class AttackActParameters() : ActParameters(Type.AttackActs)
{
    /// <summary>Shared: never modify it.</summary>
    public static readonly AttackActParameters NoneParameters = new();

    public AimResult AimResult = AimResult.NoneResults;

    /// <summary>The charge was spent on this run and is refunded if the attack never starts. Not replicated.</summary>
    public bool ChargePaid;

    public bool IsValid => !AimResult.IsNone() && AimResult.IsValid();

    public static AttackActParameters CreateFromAimResult(AimResult aim) => aim.IsNone() ? NoneParameters : new() { AimResult = aim };

    public CharacterGo? GetFirstCharacter() => AimResult.IsNone() ? null : AimResult.Character;

    public override void Pack(TypedBinaryWriter w)
    {
        w.WriteBool(!AimResult.IsNone());
        if (!AimResult.IsNone())
            AimResult.Serialize(AimResult, w);
    }

    public override void Unpack(TypedBinaryReader r, NetworkBehaviour resolver) =>
        AimResult = r.ReadBool() ? AimResult.Deserialize(r, resolver) : AimResult.NoneResults;
}
