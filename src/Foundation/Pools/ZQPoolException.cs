namespace Brightoak.ZelPooling;

/// <summary>A pool was asked for an object before its template was loaded.</summary>
public sealed class ZQPoolException(string message, ZQPoolEntry entry) : Exception(message)
{
    public readonly ZQPoolEntry Entry = entry;
}
