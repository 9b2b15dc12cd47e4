/*
 * Sorts log messages into kinds, numbered upwards from 0.
 */
namespace Brightoak.Engine;

public enum LogLevel
{
    Log,
    Warning,
    Error,
    Exception,
}
