// TODO: the daily login bonus.
public partial class DailyLoginBonusModal : Modal
{
    public static DailyLoginBonusModal? Open() => null;

    public void Setup() { }
}
