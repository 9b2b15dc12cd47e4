/*
 * Shows icons for a character's current side effect value. UpdateSideEffect turns the value into
 * sprite addresses, releases the previous loads and starts one load for each icon that has an
 * address. A sprite appears once its load finishes, and destroying the bar releases the loads
 * still held.
 */
using Brightoak.UI;

public sealed partial class HealthBar
{
    private readonly List<string> _sideEffectAddresses = [];

    /// <summary>What the icons show, in their order; a sprite stays loaded while it is shown.</summary>
    private readonly List<SpriteLoad> _sideEffectSprites = [];

    private CombatMaths.SideEffectId _shownSideEffects;

    public void UpdateSideEffect(CombatMaths.SideEffectId sideEffect)
    {
        if (!_hasBeenSetup || HidesSideEffects || sideEffect == _shownSideEffects)
            return;
        // Stored only past the guard, so a value refused before Setup or while icons are hidden
        // still counts as new next time.
        _shownSideEffects = sideEffect;
        Globals.GetSideEffectIcons(sideEffect, _sideEffectAddresses, true);
        ReleaseSideEffectSprites();
        for (var i = 0; i < _sideEffectIcons.Count; i++)
        {
            // With two addresses and four icons, the last two end up blank.
            _sideEffectIcons[i].Sprite = null;
            if (i < _sideEffectAddresses.Count)
                ShowSideEffect(_sideEffectIcons[i], _sideEffectAddresses[i]);
        }
    }

    protected override void OnDestroyed() => ReleaseSideEffectSprites();

    private void ShowSideEffect(SpriteDrawer icon, string address)
    {
        var load = new SpriteLoad(address);
        _sideEffectSprites.Add(load);
        load.Then(done =>
        {
            // The load can finish after the icon is destroyed.
            if (Exists(icon))
                icon.Sprite = done.Sprite;
        });
    }

    private void ReleaseSideEffectSprites()
    {
        foreach (var load in _sideEffectSprites)
            load.Release();
        _sideEffectSprites.Clear();
    }
}
