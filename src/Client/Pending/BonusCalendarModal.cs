// TODO: the modal itself.
public partial class BonusCalendarModal : Modal
{
    public static BonusCalendarModal? Open() => null;
}
