public sealed partial class HeroSquad
{
    private void DebugDrawState()
    {
        TargetSharing.DebugDraw();
        if (AttackOrderTarget is { } ordered)
            DrawMark(ordered.Position, 30, IsServer ? DebugTools.red255 : DebugTools.green);
        if (_squadPath is null)
            return;

        _squadPath.DebugDrawPath(Vec2.Zero, false);
        _squadPath.DebugDrawTrolley(_squadTrolley, DebugTools.neonYellow);
        DebugTools.Draw2DCross(_futurePos.Position, 30, DebugTools.white);
        foreach (var entry in _members.Where(IsAlive))
        {
            var position = entry.Hero.Position;
            _squadPath.DebugDrawTrolley(entry.Trolley, DebugTools.grey70);
            DebugTools.DrawLine(position, entry.FutureFormationPosition, DebugTools.brightBlue);
            DebugTools.DrawCircle(entry.FutureFormationPosition, 10, DebugTools.brightBlue);
            if (entry.Catchup != 0)
                DrawMark(position, 40 * MathF.Abs(entry.Catchup), entry.Catchup > 0 ? DebugTools.neonGreen : DebugTools.orange);
            if (DebugGlobals.ShowTargets && entry.Hero.CurrentTarget is { } target)
                DebugTools.DrawLine(position, target.Position, DebugTools.brightRed);
        }
    }

    private static void DrawMark(Vec2 position, float radius, Color color)
    {
        DebugTools.Draw2DCross(position, radius, color);
        DebugTools.DrawCircle(position, radius, color);
    }
}
