/*
 * Answers as if no tutorial were running: no step, nothing forced, and hero abilities allowed.
 * Only Pack and Unpack do work, to keep the network stream aligned.
 */
using Network;

namespace Tutorial;

// TODO: replaced by the in-level tutorial. This one never has a step or a message box.
public partial class TutorialState(bool isServer)
{
    public bool IsServer => isServer;
    public TutorialStep? Step => null;
    public bool HeroAbilitiesAllowed => true;
    public ForcedSpell? ForcedSpell => null;
    public ForcedHeroAbility? ForcedHeroAbility => null;

    public void StopCurrentStep() { }

    public void Disable() { }

    /// <summary>
    /// A spawn writes 0 and 1, any other update writes -1 and 0.
    /// </summary>
    public void Pack(TypedBinaryWriter writer, bool spawn) => writer.WriteInt(spawn ? 0 : -1).WriteUInt(spawn ? 1 : 0);

    public void Unpack(TypedBinaryReader reader)
    {
        // The values are dropped but must be read with the types and order that Pack uses.
        reader.ReadInt();
        reader.ReadUInt();
    }
}

public partial class TutorialStep
{
    public bool SpellsAllowed => true;
}

public partial class ForcedSpell : TutorialStep;

public partial class ForcedHeroAbility : TutorialStep
{
    public Proto.CharacterTypeId HeroId { get; init; }
}
