using Brightoak.UI;
using static Init;

namespace Brightoak;

/// <summary>The open modals, the templates they are made from and their backdrops.</summary>
internal sealed class ModalStack(Init init) : InitPart(init)
{
    private const int InitialFadeoutPoolSize = 3;
    private const int ModalOrder = 500;
    private const int SystemModalOrder = 900;

    private static readonly Template _fadeoutCanvasTemplate = new("Backdrop", BuildBackdrop, true);

    private readonly Dictionary<string, Template> _modalsCache = [];

    // Oldest first.
    private readonly List<Modal> _openModals = [];

    // A backdrop whose object is inactive is free.
    private readonly List<UiCanvas> _fadeoutPool = [];
    private Transform? _modalsRoot;
    private bool _modalsPreloadingDone;

    public bool IsModalsPreloadingDone => _modalsPreloadingDone;

    private Transform ModalsRoot => _modalsRoot ??= New("Modals", _init.Transform).Transform;

    public void PreloadModals()
    {
        _modalsPreloadingDone = false;
        Log.Init.Log("Started preloading modals");
        Assets.LoadByLabel<Template>(Globals.ADDRESS_MODALS_LABEL).Completed += OnModalsLoaded;
        AddFadeoutCanvasToPool(InitialFadeoutPoolSize);
    }

    /// <summary>Opens a modal above all others. Returns null if there is no such template, or it has no <typeparamref name="T"/>.</summary>
    public T? OpenModal<T>(string modalName, bool systemModal = false)
        where T : Modal
    {
        if (FindModalTemplate(modalName) is not { } template)
            return null;

        var instance = Instantiate(template, ModalsRoot);
        if (instance.Get<T>() is not { } modal)
        {
            DestroyNow(instance);
            EngineLog.Write(
                LogLevel.Error,
                $"Failed to instantiate modal \"{modalName}\": it does not contain component of type {typeof(T)}"
            );
            return null;
        }

        var order = GetTopModal(true)?.Canvas.SortingOrder + 1 ?? (systemModal ? SystemModalOrder : ModalOrder);
        LendBackdrop(modal, order);
        modal.IsSystemModal = systemModal;
        instance.Layer = Layers.UiModal;
        modal.Canvas.Camera = _init.UIModalCamera;
        modal.Canvas.SortingOrder = order + 1;
        modal.Canvas.PlaneDistance = 500;
        if (EngineHost.Device.IsVisible)
            instance.Add<Curtain>();
        instance.Get<TutorialUiElement>()?.AlwaysAllow = systemModal;

        OnOpenModalsChanged();
        _openModals.Add(modal);
        return modal;
    }

    /// <summary>Builds a modal without opening it. The first time takes longest, because of its code and art.</summary>
    /// <param name="use">Gets the modal, which never wakes.</param>
    public void Rehearse<T>(Action<T>? use)
        where T : Modal
    {
        if (FindModalTemplate(typeof(T).Name) is not { } template)
            return;
        // Nothing wakes below an inactive object.
        var stage = New("Rehearsal", ModalsRoot);
        stage.SetActive(false);
        var modal = Instantiate(template, stage.Transform).Get<T>()!;
        use?.Invoke(modal);
        DestroyNow(stage);
    }

    public void CloseModal(Modal modal, bool reportErrorIfModalNotShown = true)
    {
        if (!_openModals.Remove(modal))
        {
            if (reportErrorIfModalNotShown)
                EngineLog.Write(LogLevel.Error, "Can't find modal to close");
            return;
        }

        modal.Object.SetActive(false);
        // Now rather than at its destruction, because the next modal may borrow the backdrop in this same frame.
        modal.ReturnBackdrop();
        Destroy(modal.Object);
        OnOpenModalsChanged();
    }

    public bool IsModalOpen() => _openModals.Exists(static modal => modal.Object.ActiveInHierarchy);

    public Modal? GetTopModal(bool includeSystem, IEnumerable<string>? modalsToExclude = null)
    {
        for (var i = _openModals.Count - 1; i >= 0; i--)
        {
            var modal = _openModals[i];
            if ((includeSystem || !modal.IsSystemModal) && modalsToExclude?.Contains(modal.ModalName) != true)
                return modal;
        }
        return null;
    }

    /// <summary>A box whose only way out is to restart the game.</summary>
    public void ShowNetworkErrorModal(bool showChangeServer = false) =>
        MessageBoxSmallModal
            .Open()
            .SetLocalizedTitle(LocalizationEntries.MSG_CONNECTION_ERROR_TITLE)
            .SetLocalizedMessage(LocalizationEntries.MSG_CONNECTION_ERROR)
            .SetLocalizedButtonText(LocalizationEntries.UI_RETRY)
            .SetClickHandler(() => RestartGame(true))
            .SetShowCloseButton(false);

    public void AddFadeoutCanvasToPool(int count)
    {
        for (var i = 0; i < count; i++)
        {
            var canvas = Instantiate(_fadeoutCanvasTemplate, ModalsRoot).Get<UiCanvas>()!;
            canvas.Camera = _init.UIModalCamera;
            canvas.Object.SetActive(false);
            _fadeoutPool.Add(canvas);
        }
    }

    public UiCanvas? GetFadeoutFromPool() => _fadeoutPool.Find(static canvas => !canvas.Object.ActiveSelf);

    private static void BuildBackdrop(SceneObject root)
    {
        root.Rect.MakeCanvas(Layers.UiModal);
        var shade = root.Rect.Wash(Color.FromHex("150C24").WithAlpha(0.72f));
        shade.CatchesPointer = true;
        shade.Object.Add<EventTrigger>();
    }

    private static void OnOpenModalsChanged()
    {
        ClientInterface.SetTutorialCheckPending();
        ClientInterface.SetDialoguesCheckPending();
        ClientInterface.DismissReminder();
    }

    private void OnModalsLoaded(Handle<IReadOnlyList<Template>> load)
    {
        if (!Exists(_init))
            return;
        if (load.Result is not { } templates)
            throw ErrorBroker.FatalClientError(
                ErrorBroker.ClientErrorCode.ResourceError,
                $"Unable to preload modals. Handle name {load.Error}, {load}"
            );

        Log.Init.Log($"Modal preloading finished successfully with {templates.Count} modals loaded");
        foreach (var template in templates)
            _modalsCache[template.Name] = template;
        _modalsPreloadingDone = true;
    }

    private Template? FindModalTemplate(string modalName)
    {
        if (_modalsCache.TryGetValue(modalName, out var template))
            return template;

        Log.Init.Warning($"Modal {modalName} was not preloaded, loading it directly");
        template = Assets.BuiltIn<Template>(UiTemplates.ModalAddress(modalName));
        if (template is not null)
            _modalsCache[modalName] = template;
        return template;
    }

    private void LendBackdrop(Modal modal, int order)
    {
        if (GetFadeoutFromPool() is null)
            AddFadeoutCanvasToPool(1);
        var canvas = modal.fadeOutCanvas = GetFadeoutFromPool()!;
        canvas.Object.SetActive(true);
        canvas.SortingOrder = order;
        modal.fadeOutImage = canvas.Object.GetInChildren<UiImage>(true)!;
        modal.fadeOutImage.RenderAlpha = 0;
    }
}
