// TODO: delivers purchases that were paid for but not consumed.
public partial class VantorConsumePurchasesGameAction : GameActionBase
{
    public override void OnStart() { }

    public override bool OnTick() => false;
}
