/*
 * Hosts the tutorial's overlay parts on one canvas and makes message boxes on request. Each New
 * method creates another box under _msgBoxRoot and hands it to the caller; no reference is kept
 * here. OnWake publishes the instance, OnUpdate steps TutorialRunner, and OnDestroyed releases it.
 */
using Brightoak.UI;

namespace TutorialUI;

/// <summary>The canvas of the spotlight, the message boxes and the pointing hand. It also steps the menu's tutorial runner.</summary>
public sealed class TutorialUI : Component, ITemplate
{
    private const int OrderAboveModals = 800;
    private const int OrderBelowModals = 490;

    private UiCanvas _canvas = null!;
    private UiRect _msgBoxRoot = null!;

    public static TutorialUI? Instance { get; private set; }

    public FocusSpot Spot { get; private set; } = null!;
    public HandAnim HandAnim { get; private set; } = null!;

    public void Build(UiRect root)
    {
        _canvas = root.MakeCanvas();
        // Created from back to front: the darkness, then the boxes, then the hand over both.
        Spot = root.Widget<FocusSpot>("Spot").Hidden();
        _msgBoxRoot = root.Box("MsgBoxRoot");
        HandAnim = root.Widget<HandAnim>("Hand");
    }

    public void ShowTutorialAboveModals(bool above)
    {
        // Order, camera and layer change together, so that the canvas is drawn by the camera that
        // belongs to its layer. Screen positions are converted through this camera, and message
        // boxes compare this order with that of the top modal.
        _canvas.SortingOrder = above ? OrderAboveModals : OrderBelowModals;
        _canvas.Camera = above ? Init.Instance.UIModalCamera : Init.Instance.UICamera;
        Object.Layer = Layers.Find(above ? "UI Modal" : "UI");
    }

    public MessageBox NewMessageBox(bool withButton)
    {
        var box = _msgBoxRoot.Widget<MessageBox>();
        // Done before the box is filled, because the button's text and action are refused while it
        // is hidden.
        box.ShowButton(withButton);
        return box;
    }

    public MessageBox NewMessageBox(string text, Vec2 position, Vec2 pivot, float width, float height, int horAlign) =>
        Fill(NewMessageBox(false), text, position, pivot, width, height, horAlign);

    public MessageBox NewMessageBoxWithButton(
        string text,
        Vec2 position,
        Vec2 pivot,
        string buttonText,
        Action buttonAction,
        float width,
        float height,
        int horAlign
    )
    {
        var box = Fill(NewMessageBox(true), text, position, pivot, width, height, horAlign);
        box.SetButtonText(buttonText);
        box.SetButtonAction(buttonAction);
        return box;
    }

    public TutorialMessageBoxV2 NewMessageBoxV2(Vec2 position, Vec2 pivot, float width, TutorialMessageBoxConfig config)
    {
        var box = _msgBoxRoot.Widget<TutorialMessageBoxV2>();
        // The negative height lets the box fit its content.
        box.Setup(position, pivot, width, config, -1);
        return box;
    }

    protected override void OnWake()
    {
        Instance = this;
        // Starts below the modals until a caller asks for the other mode.
        ShowTutorialAboveModals(false);
    }

    protected override void OnUpdate() => TutorialRunner.Instance.Update();

    protected override void OnDestroyed()
    {
        // If a newer overlay has already taken over Instance, the old one must neither clear it
        // nor release the runner that the new one steps.
        if (Instance != this)
            return;

        Instance = null;
        TutorialRunner.Instance.Release();
    }

    private static MessageBox Fill(MessageBox box, string text, Vec2 position, Vec2 pivot, float width, float height, int horAlign)
    {
        box.SetPosition(position, pivot, width, height, 0);
        box.SetTutorialText(text, horAlign);
        return box;
    }
}
