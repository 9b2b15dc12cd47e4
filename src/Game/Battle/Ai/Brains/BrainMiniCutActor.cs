using static CharacterGo;

/// <summary>Hands the character to the mini-cut act until the mini-cut releases it.</summary>
public sealed class BrainMiniCutActor(CharacterGo character) : BrainBase(BrainId.MiniCutActor, character, false)
{
    private bool _done;

    public void SetDone() => _done = true;

    public override bool IsDone() => _done;

    public override void OnEnterState()
    {
        _character.StartAct(ActSlotId.MiniCut, ActParameters.Default, "Enter MiniCut State");
        _done = false;
    }
}
