/// <summary>
/// Checks how the camera's view is kept inside the map and which mode the controller is in. Two
/// tests drive a bare CameraController with no battle. The third starts a battle and reads the
/// player's own controller through Camera, so Start has to run first.
/// </summary>
public sealed class CameraControllerTests : BattleTest
{
    private CameraController Camera => Battle.Player.CameraOperator!.CameraController;

    /// <summary>
    /// On the map of 1200 by 3000, zoom 1 shows 900 by 1600, so the centre stays within 450 to 750
    /// and 800 to 2200. Zoom 0.5 shows more than the map on both axes, which gives the map's
    /// centre, 600 and 1500.
    /// </summary>
    [Theory]
    [InlineData(1, 0, 0, 450, 800)]
    [InlineData(1, 5000, 5000, 750, 2200)]
    [InlineData(0.5f, 0, 1000, 600, 1500)]
    [InlineData(2, 300, 1000, 300, 1000)]
    public void TheViewStaysInsideTheMapOrCentresOnIt(float zoom, float x, float y, float centerX, float centerY)
    {
        var camera = new CameraController(new Vec2(1200, 3000));
        camera.SetFixedMode(new Vec2(x, y));
        camera.SetZoomValue(zoom, 0);
        camera.SnapOnce();
        camera.Tick();
        Assert.InRange(Vec2.Distance(new Vec2(centerX, centerY), camera.CurrentCameraRect.Center), 0, 0.01f);
    }

    [Fact]
    public void ACameraThatIsLockedTwiceIsFreeAfterOneUnlock()
    {
        // The second lock must not take the locked state for the mode to return to.
        var camera = new CameraController(new Vec2(1200, 3000));
        camera.SetFixedMode(Vec2.Zero);
        camera.LockCamera(new Vec2(600, 500));
        camera.LockCamera(new Vec2(600, 1500));
        camera.UnlockCamera();
        Assert.Equal(CameraController.Mode.Fixed, camera.CurrentMode);
    }

    [Theory]
    [InlineData(0, CameraController.Mode.FollowSquad)]
    [InlineData(1, CameraController.Mode.FollowSquad)]
    [InlineData(2, CameraController.Mode.FollowPath)]
    [InlineData(4, CameraController.Mode.FollowPath)]
    public void TheCameraKeepsAMarchingSquadInViewWithoutJumping(int pathPoints, CameraController.Mode mode)
    {
        Start(
            new BattleSetup
            {
                Behaviour = LevelData.SquadBehaviour.Travel,
                EditMap = map =>
                {
                    map.cameraSmoothing = 5;
                    // Max keeps a single point from dividing zero by zero, which would give NaN.
                    // Four points lie at y 0, 1000, 2000 and 3000.
                    for (var i = 0; i < pathPoints; i++)
                        map.cameraPath.Add(new Vec2(550 + i % 2 * 100, i * 3000f / Math.Max(1, pathPoints - 1)));
                },
            }
        );
        Assert.Equal(mode, Camera.CurrentMode);
        for (var step = 0; step < 35 * 15; step++)
        {
            var before = Camera.CameraPos;
            Battle.Step();
            Assert.True(Camera.CurrentCameraRect.Contains(Battle.Hero.Position));
            Assert.InRange(Vec2.Distance(before, Camera.CameraPos), 0, 25);
            // What lies ahead takes most of the view.
            if (step > 35 * 5 && Battle.Hero.Position.y < 2000)
                Assert.True(Camera.CameraPos.y > Battle.Hero.Position.y + 50, $"{Camera.CameraPos} {Battle.Hero.Position}");
        }
        // Shows that the squad really marched, or the checks above would prove little.
        Assert.True(Battle.Hero.Position.y > 2000);
    }
}
