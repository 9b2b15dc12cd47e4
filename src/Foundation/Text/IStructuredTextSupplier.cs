using System.Text;

/// <summary>Resolves some of the tags of a structured text.</summary>
public interface IStructuredTextSupplier
{
    /// <summary>Appends what the tag stands for, or returns false when it does not know the tag.</summary>
    bool InterpretTag(StringBuilder text, string tag, int numArgs, Func<object?> consumeArg);
}
