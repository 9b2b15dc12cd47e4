/*
 * Holds characters by remote control and moves them along orbits. In each step the server captures
 * whoever is in the area, lets go of those who left and advances the timer. PackUpdate sends the
 * whole list, and UnpackUpdate brings the client's list in line through the same Capture and
 * ReleaseAllBut. Whirl then moves the held characters on both sides. Each entry owns a ticket from
 * its character's RemoteControl, which has to be given back through Release, at the latest in End.
 */
using Network;

/// <summary>
/// Captures the characters in the spell's circle and whirls them round its centre. The server chooses who is captured and on which
/// orbit; both sides then move them.
/// </summary>
public sealed class TornadoMagic(MagicInstanceGo magicInstance, TornadoMagicDef def) : MagicBase(magicInstance, def.Power)
{
    private sealed class TornadoEntry(CharacterGo character, uint ticket, (float Angle, float Length) orbit)
    {
        public readonly CharacterGo Character = character;

        /// <summary>0 once control has been lost.</summary>
        public uint RemoteControlTicket = ticket;

        /// <summary>Radians, counter-clockwise from the x axis.</summary>
        public float PolarAngle = orbit.Angle;
        public readonly float PolarLength = orbit.Length;
    }

    private const float MinOrbitRadius = 50;
    /// <summary>
    /// The goal lies this far inside the orbit: a character on an orbit of 50 is drawn to 10 from
    /// the centre.
    /// </summary>
    private const float InwardPull = 40;
    /// <summary>
    /// The speed at the rim; towards the centre it rises to twice this value.
    /// </summary>
    private const float PullSpeed = 300;

    private readonly TornadoMagicDef _tornadoMagicDef = def;
    private readonly CatchArea _catchArea = Targeting.GetCatchAreaForSpell(magicInstance.SpellDef, null);
    private readonly TargetFilterDef _targetFilter = new()
    {
        AffectsSelf = false,
        AffectsBuildings = false,
        TeamFilter = magicInstance.SpellDef.TeamFilter,
    };
    private readonly List<TornadoEntry> _targetTickets = [];
    private readonly List<CharacterGo> _receivedCharacters = [];

    /// <summary>Only the server counts: a client's tornado runs at full strength until it is removed.</summary>
    private float _timer;

    /// <summary>On a mirrored client the tornado turns the other way.</summary>
    private float Spin => _magicInstance.MirrorHeight == 0 ? 1 : -1;

    public override bool IsDone() => _timer > _tornadoMagicDef.Duration;

    public override void Begin()
    {
        if (_catchArea.AreaShape != CatchArea.Shape.Circle)
            Log.Magic.Error("Tornado magic only supports circle catch areas");
    }

    public override void Tick()
    {
        if (IsDone())
            return;
        if (IsServer)
        {
            FindCharacters(_targetFilter, InstanceAim, _catchArea, _targets);
            foreach (var target in _targets)
                Capture(target, null);
            // Comes after the captures, so the list ends up with nobody who is outside the area in
            // this step.
            ReleaseAllBut(_targets);
            _timer += Ticker.Dt.Fixed;
        }
        foreach (var entry in _targetTickets)
        {
            // An entry that lost control stays in the list. Capture therefore finds it and asks
            // for no new ticket until the character has left the area.
            if (entry.RemoteControlTicket != RemoteControlComponent.INVALID_RC_TICKET && Exists(entry.Character))
                Whirl(entry);
        }
    }

    public override void End()
    {
        foreach (var entry in _targetTickets)
            Release(entry);
        _targetTickets.Clear();
    }

    public override void PackUpdate(TypedBinaryWriter w)
    {
        base.PackUpdate(w);
        w.WriteUInt(_targetTickets.Count);
        foreach (var entry in _targetTickets)
        {
            // A character that is gone still gets its three fields, because the reader expects
            // them for each entry.
            var exists = Exists(entry.Character);
            w.WriteSyncedObjectId(IdOf(entry.Character));
            w.WriteFloat(exists ? entry.PolarAngle : 0);
            w.WriteFloat(exists ? entry.PolarLength : 0);
        }
    }

    public override void UnpackUpdate(TypedBinaryReader r)
    {
        base.UnpackUpdate(r);
        _receivedCharacters.Clear();
        for (var count = r.ReadUInt(); count > 0; count--)
        {
            var character = FindCharacter(r.ReadSyncedObjectId());
            // Read before any entry is skipped, or the next one would start in the wrong place. On
            // a mirrored client an angle of 1.5 becomes -1.5.
            var orbit = (r.ReadFloat() * Spin, r.ReadFloat());
            if (character is null || !character.IsActiveAndNotDead())
                continue;
            _receivedCharacters.Add(character);
            Capture(character, orbit);
        }
        // Also lets go of characters that were skipped above as missing or dead.
        ReleaseAllBut(_receivedCharacters);
    }

    private static void Release(TornadoEntry entry)
    {
        if (Exists(entry.Character))
            entry.Character.RemoteControl.CompleteRemoteControl(entry.RemoteControlTicket);
    }

    /// <summary>
    /// Does nothing for a character that is already held, so a received orbit counts only for new
    /// entries and the client's own angle runs on. The server passes null to have an orbit chosen.
    /// </summary>
    private void Capture(CharacterGo character, (float Angle, float Length)? orbit)
    {
        foreach (var entry in _targetTickets)
        {
            if (entry.Character == character)
                return;
        }
        var ticket = character.RemoteControl.RequestRemoteControl("Tornado");
        // Nothing is stored on refusal, so the next step or update tries again.
        if (ticket == RemoteControlComponent.INVALID_RC_TICKET)
            return;
        // The angle is the one at which the character already stands, so it isn't swung round at
        // the start; the radius is random.
        orbit ??= (MathTools.AngleTowards(_magicInstance.Position, character.Position), Rng.Range(MinOrbitRadius, _catchArea.CircleRadius));
        _targetTickets.Add(new TornadoEntry(character, ticket, orbit.Value));
    }

    private void ReleaseAllBut(List<CharacterGo> kept)
    {
        for (var i = 0; i < _targetTickets.Count; i++)
        {
            if (kept.Contains(_targetTickets[i].Character))
                continue;
            Release(_targetTickets[i]);
            // Steps back by one, as the next entry has moved into this place.
            _targetTickets.RemoveAt(i--);
        }
    }

    /// <summary>Light characters and inner orbits turn fastest; in the last second everything slows down.</summary>
    private void Whirl(TornadoEntry entry)
    {
        var dt = Ticker.Dt.Fixed;
        var duration = _tornadoMagicDef.Duration;
        // With a duration of 5, the factor is 1 up to 4 seconds, 0.75 at 4.5 and 0.5 at the end.
        var fade = _timer > duration - 1 ? MathTools.Remap(_timer, duration - 1, duration, 1, 0.5f) : 1;
        // The fourth power keeps the slowdown close to the rim. Halfway out it is 0.0625, which
        // gives a turning factor of about 1.88; at the rim the factor is 0.01.
        var outerness = MathF.Pow(Progress(entry.PolarLength, _catchArea.CircleRadius), 4);
        var lightness = (int)entry.Character.CollisionObject.CollisionSort;
        entry.PolarAngle += Spin * lightness * 0.25f * fade * MathTools.Remap(outerness, 0, 1, 2, 0.01f) * dt;

        var (sin, cos) = MathF.SinCos(entry.PolarAngle);
        var toGoal = _magicInstance.Position + new Vec2(cos, sin) * (entry.PolarLength - InwardPull) - entry.Character.Position;
        var distance = toGoal.Length;
        // Already at the goal; dividing by the distance below would fail to give a direction.
        if (distance <= 0)
            return;
        // Capped at the distance, so the character doesn't overshoot. At the end of the fade the
        // speed is still 75 percent, as only half of it depends on fade.
        var step = MathF.Min(distance, (0.5f * fade + 0.5f) * ((1 - outerness) * PullSpeed + PullSpeed) * dt);
        // A refused move means that control is lost, and Tick passes over the entry from then on.
        if (!entry.Character.RemoteControl.RemoteControl(entry.RemoteControlTicket, toGoal / distance, step, true, true))
            entry.RemoteControlTicket = RemoteControlComponent.INVALID_RC_TICKET;
    }
}
