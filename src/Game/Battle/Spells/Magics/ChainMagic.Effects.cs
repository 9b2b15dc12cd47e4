/*
 * Draws the chain on clients from the links that UnpackUpdate puts into _links. BeginOnClient
 * draws the stretch from the caster to the first target and then lets PlayLinks empty the queue;
 * later updates call PlayLinks directly. Each link starts where the one before it ended, so the
 * queue's order matters. DrawLink borrows the effects from a pool, and End lets go of them.
 */
using Effects;
using static ChainMagicDef;

// The links that a client draws.
public sealed partial class ChainMagic
{
    private readonly List<VfxHandle> _linkEffects = [];
    private bool _hasStartedOnClient;

    public override void FrameUpdate()
    {
        if (!IsServer)
            _magicInstance.GetRunningVfx()?.SetPos(_magicInstance.Position);
    }

    // The effects belong to the pool and must not be destroyed with the instance.
    public override void End()
    {
        // The effects move up to the instance's parent so that they can play out after the
        // instance is gone. Clearing the list leaves nothing to do for a second call.
        foreach (var link in _linkEffects)
        {
            link.Playing?.Transform.SetParent(_magicInstance.Transform.Parent);
            link.RunToEnd();
        }
        _linkEffects.Clear();
    }

    private void BeginOnClient(CharacterGo? first)
    {
        if (first is not null)
        {
            if (
                Caster is { } caster
                && _chainMagicDef.ShowChainEffectOn is ChainEffectType.FirstTargetOnly or ChainEffectType.FirstTargetAndJumps
            )
                DrawLink(
                    _magicInstance.SourcePos + (caster.Renderer?.GetAttachmentPointOffset("ap_weapontip") ?? Vec2.Zero),
                    first.Position
                );
            _magicInstance.PostCharacterEffectSound();
        }
        PlayLinks();
        // Until this is set, UnpackUpdate only queues links, because their starting point isn't
        // known before Begin.
        _hasStartedOnClient = true;
    }

    private void PlayLinks()
    {
        while (_links.TryDequeue(out var link))
        {
            var target = FindCharacter(link.Id);
            // An existing last target gives its current position, a lost one the position stored
            // for it. This must come before SetLastTarget, which overwrites both.
            if (_chainMagicDef.ShowChainEffectOn is ChainEffectType.JumpsOnly or ChainEffectType.FirstTargetAndJumps)
                DrawLink(Exists(_lastTarget) ? _lastTarget.Position : _lastTargetPosition, target?.Position ?? link.Position);
            _magicInstance.PostCharacterEffectSound();
            SetLastTarget(target, link.Position);
        }
    }

    private void DrawLink(Vec2 from, Vec2 to)
    {
        var reference = _magicInstance.TweakVfx(_chainMagicDef.ChainEffectName);
        if (!reference.IsSet || _magicInstance.ClientLevelScene?.Effects is not { } pool)
            return;
        if (pool.BorrowEffect(reference) is not { } effect)
        {
            Log.Magic.Error($"Chain magic {_magicInstance.Object.Name} is missing VFX '{reference}'. VFX is disabled.");
            return;
        }
        effect.Play();
        effect.Transform.SetParent(_magicInstance.Transform);
        _linkEffects.Add(new VfxHandle(effect));
        // A quad is stretched between both ends; an effect without one is just placed at the far
        // end.
        if (effect.GetFirstComponentInChildrenCached<QuadVfx>() is { } quad)
            quad.SetEnds(from, to);
        else
            effect.Transform.Position = to;
    }
}
