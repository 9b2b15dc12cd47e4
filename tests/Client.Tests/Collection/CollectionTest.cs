using Brightoak;
using Google.Protobuf;
using Session;

/// <summary>Finds widgets as a player would: by what is visible and by their captions.</summary>
public abstract class CollectionTest : AppTest
{
    protected static List<T> Shown<T>(Component? within = null)
        where T : Component =>
        (within ?? (Component?)Root.GetTopModal(true) ?? MainMenuScene.Instance!.GetCurrentPanel()).Object.AllInChildren<T>();

    protected static void Wait(float seconds) => Frames((int)MathF.Ceiling(seconds * 35));

    protected static T OpenPanel<T>()
        where T : MainMenuPanelBase
    {
        var panel = MenuPanels.Show<T>();
        Wait(1);
        return panel;
    }

    protected void TapScreen() => Mouse.Click(new Vec2(Screen.Width, Screen.Height) / 2);

    /// <summary>Answers the next call to a path in the server's place.</summary>
    protected void AnswerOnce(string path, IMessage reply) =>
        Intercept = called =>
        {
            if (called != path)
                return null;
            Intercept = null;
            return Reply(reply);
        };

    protected void DismissError()
    {
        var error = WaitForModal<ErrorMessageModal>();
        error.Close();
        Until(() => !Exists(error));
        ClaimErrors();
    }
}
