// TODO: the modal that shows a prize.
public partial class DisplayPrizeModal : Modal
{
    public static DisplayPrizeModal? Open() => null;

    public void Setup(Proto.Prize prize) { }
}
