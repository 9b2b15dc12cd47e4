namespace Brightoak.UI;

/// <summary>Registers the templates that are loaded by address: modals, pooled rows, shop tiles. The template check builds them all.</summary>
public static class UiTemplates
{
    public const string Label = "ui";

    public static string ModalAddress(string modalName) => "UI/Modals/" + modalName;

    /// <summary>Registers a modal, by default under its type's name.</summary>
    public static Template AddModal<T>(string? name = null)
        where T : Modal, ITemplate, new() => AddModal<T>(name ?? typeof(T).Name, static (modal, root) => modal.Build(root));

    /// <summary>Registers one of several looks of the same modal class.</summary>
    public static Template AddModal<T>(string name, Action<T, UiRect> build)
        where T : Modal, new() =>
        Templates.AddUi(ModalAddress(name), root => build(root.Add<T>(), root.Rect), Label, Globals.ADDRESS_MODALS_LABEL);

    public static Template Add<T>(string address)
        where T : Component, ITemplate, new() => Add(address, static root => root.Object.Add<T>().Build(root));

    public static Template Add(string address, Action<UiRect> build) => Templates.AddUi(address, root => build(root.Rect), Label);

    /// <summary>Keeps copies of a registered template in the pool of the same id. The pool grows by <paramref name="count"/> at a time.</summary>
    public static void AddPool(string address, int count) =>
        InitScene.AddPool(
            new()
            {
                Id = address,
                AssetReference = address,
                PreloadedType = ZelPooling.ZQPoolEntry.EPreloadType.OnStart,
                PreloadedPoolSize = count,
            }
        );
}
