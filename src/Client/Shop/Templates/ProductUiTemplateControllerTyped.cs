using Google.Protobuf;

/// <summary>A kind of product template, which knows where the fields of one type of record go.</summary>
public abstract class ProductUiTemplateControllerTyped<TRecord> : ProductUiTemplateControllerBase
    where TRecord : class, IMessage, new()
{
    private TRecord _template = new();

    /// <summary>A record of another type counts as an empty one.</summary>
    public override ProductUiTemplateControllerBase SetTemplate(IMessage? template)
    {
        _template = template as TRecord ?? new();
        return this;
    }

    public sealed override void MatchTemplate()
    {
        base.MatchTemplate();
        Apply(_template);
        MatchChanges();
    }

    protected abstract void Apply(TRecord template);
}
