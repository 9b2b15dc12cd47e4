// TODO: the modal itself.
public partial class InboxModal : Modal
{
    public static InboxModal? Open() => null;
}
