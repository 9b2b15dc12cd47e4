using Google.Protobuf;

internal static class MessageForm
{
    /// <summary>The message has exactly this form on the wire and in JSON, and comes back from both.</summary>
    public static void Check(IMessage message, string wire, string json)
    {
        Assert.Equal(wire, Convert.ToHexString(message.ToByteArray()));
        Assert.Equal(json, message.ToString());
        Assert.Equal(message, message.Descriptor.Parser.ParseFrom(Convert.FromHexString(wire)));
        Assert.Equal(message, message.Descriptor.Parser.ParseJson(json));
    }
}
