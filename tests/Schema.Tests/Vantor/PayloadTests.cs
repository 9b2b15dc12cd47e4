/*
 * Checks that a purchase payload becomes a dictionary with a fixed set of keys, in which values
 * that weren't set appear as empty strings and aren't left out.
 */
using Proto.Vantor;

public class PayloadTests
{
    [Fact]
    public void A_purchase_always_sends_all_four_values()
    {
        var values = new Payload { VirtualProductId = "v", Timestamp = "t" }.ToDictionary();

        Assert.Equal(
            new Dictionary<string, string>
            {
                ["product_id"] = "",
                ["unique_product_id"] = "",
                ["virtual_product_id"] = "v",
                ["timestamp"] = "t",
            },
            values
        );
    }
}
