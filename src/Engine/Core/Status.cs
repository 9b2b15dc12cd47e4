/*
 * Tells running from both outcomes; the default value is Running.
 */
namespace Brightoak.Engine;

public enum Status
{
    Running,
    Succeeded,
    Failed,
}
