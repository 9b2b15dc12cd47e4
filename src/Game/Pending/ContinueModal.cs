// TODO: the dialog that offers to continue a lost battle.
public sealed partial class ContinueModal
{
    public Action? onCancel;
    public Action? onContinue;

    public static ContinueModal Open() => new();

    public ContinueModal Setup(float timeout) => this;

    public void Close() { }
}
