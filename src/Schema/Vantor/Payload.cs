namespace Proto.Vantor;

public sealed partial class Payload
{
    /// <summary>All fields under their names in the schema, empty ones too.</summary>
    public Dictionary<string, string> ToDictionary() =>
        new()
        {
            ["product_id"] = ProductId,
            ["unique_product_id"] = UniqueProductId,
            ["virtual_product_id"] = VirtualProductId,
            ["timestamp"] = Timestamp,
        };
}
