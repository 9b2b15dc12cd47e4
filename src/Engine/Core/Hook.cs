/*
 * Gives each component callback its own bit, so that HookSet can hold several in one value.
 */
namespace Brightoak.Engine;

[Flags]
internal enum Hook
{
    None = 0,
    Wake = 1,
    Enabled = 2,
    Start = 4,
    FixedStep = 8,
    Update = 16,
    LateUpdate = 32,
    RectChanged = 64,
    AppPaused = 128,
    Disabled = 256,
    Destroyed = 512,
}
