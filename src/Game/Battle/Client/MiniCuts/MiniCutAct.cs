/// <summary>Parks a character while a mini-cut has taken it over.</summary>
public sealed class MiniCutAct(CharacterGo character) : ActBase(character, "MiniCut")
{
    public override bool CanBeInterrupted => false;

    public override bool IsDone => false;
}
