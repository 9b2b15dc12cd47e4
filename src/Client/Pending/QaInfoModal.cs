// TODO: the information for testers.
public partial class QaInfoModal : Modal
{
    public static QaInfoModal? Open() => null;
}
