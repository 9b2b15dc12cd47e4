using System.Text;

/// <summary>Knows what some tags of a structured text stand for.</summary>
public interface IStructuredTextSupplier
{
    /// <summary>Appends what the tag stands for, or returns false when it does not know the tag.</summary>
    bool InterpretTag(StringBuilder text, string tag, int numArgs, Func<object?> consumeArg);
}
