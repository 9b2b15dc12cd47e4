/*
 * Holds one template controller in a bare frame and ties the modal's life to it. The controller
 * either is created with the modal by BuildAround, or arrives later through SetTemplateController,
 * whose caller must attach it to the returned rectangle. From then on OnUpdate watches the
 * controller and closes the modal after its activation.
 */
using Brightoak.UI;

/// <summary>Hosts a product's pop-up or info template, and closes once the player has pressed its buy button.</summary>
public class ProductPackUiTemplateModal : UiTemplateModal, ITemplate
{
    public const string HostName = "ProductPackModal";
    public const string BasicPopUpName = "BasicProductPopUpModal";
    public const string BasicInfoName = "BasicProductPackInfoModal";

    private UiTemplateController? _templateController;
    private UiRect _templateParent = null!;
    private ProductPromotionAnalytics? _promotionAnalytics;

    public static ProductPackUiTemplateModal Open(string modalName) =>
        Init.Instance.OpenModal<ProductPackUiTemplateModal>(modalName, false)!;

    public void Build(UiRect root)
    {
        var panel = BareFrame();
        _templateParent = panel.Box("Template");
        CloseButton = panel
            .Box("Corner")
            .Sized(72, 72)
            .At(Anchor.TopRight, -24, -120)
            .IconButton("icon_close", ButtonRole.Danger, 72)
            .Named("Close");
    }

    /// <summary>Builds a modal that carries its controller inside.</summary>
    public void BuildAround<T>(UiRect root)
        where T : UiTemplateController, ITemplate, new()
    {
        // Build must come first, since it creates the rectangle that the widget is placed in.
        Build(root);
        _templateController = _templateParent.Widget<T>();
    }

    /// <summary>Returns the rectangle under which the template belongs.</summary>
    public UiRect SetTemplateController(UiTemplateController controller)
    {
        if (_templateController is not null)
            Log.Shop.Error("Templated Product pack UI modal already has a template controller");
        // A second controller is reported but still takes over, so the latest one decides when the
        // modal closes.
        _templateController = controller;
        return _templateParent;
    }

    public T? GetTemplateController<T>()
        where T : UiTemplateController
    {
        if (_templateController is not T)
            Log.Shop.Error("Wrong template controller type in modal " + Object.Name);
        // Null if the controller is missing or of another type; both cases are logged above.
        return _templateController as T;
    }

    public void SetPromotionAnalytics(ProductPromotionAnalytics? analytics) => _promotionAnalytics = analytics;

    public override void OnClosePressed()
    {
        base.OnClosePressed();
        _promotionAnalytics?.OnPromotionClosed();
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        // OnClickBuy sets HasBeenActivated even if the product can't be bought, so such a press
        // closes the modal too. The IsClosing check keeps later updates from calling Close again.
        if (_templateController is { HasBeenActivated: true } && !IsClosing)
            Close();
    }
}
