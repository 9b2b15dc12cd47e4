using System.Collections;

namespace Brightoak.Desktop.Sample;

/// <summary>A figure that walks about the meadow, rests and now and then shows what it can.</summary>
public sealed class Wanderer : Component
{
    private const float FramesPerSecond = 10,
        Speed = 70;

    private Handle<CharacterSprites> _sprites = null!;
    private SpriteDrawer _body = null!;
    private string _pose = "Stand";
    private int _direction = 4;
    private float _poseStart;
    private Vec2 _from,
        _to;

    public bool IsFriend { get; private set; }

    public static Wanderer Make(string name, Transform parent, bool isFriend)
    {
        var made = New(name, parent);
        var shadow = New("Shadow", made.Transform).Add<SpriteDrawer>();
        shadow.SortingOrder = -2;
        shadow.Transform.LocalScale = new Vec3(0.55f, 0.55f, 1);
        SampleSprites.Show("fx_shadow", shadow);

        var wanderer = made.Add<Wanderer>();
        wanderer.IsFriend = isFriend;
        return wanderer;
    }

    /// <summary>Plays a pose once and then goes on as before.</summary>
    public void Perform(string pose)
    {
        StopAll();
        Run(Act(pose));
    }

    protected override void OnWake()
    {
        _body = New("Body", Transform).Add<SpriteDrawer>();
        _sprites = Assets.Load<CharacterSprites>($"High/{Object.Name}/{Object.Name}_sprites.asset");
        Transform.LocalPosition = RandomPlace();
        Run(Live());
    }

    protected override void OnUpdate()
    {
        if (_sprites.Result is not { } sprites)
            return;
        var frames = sprites.GetPoseSprites(_pose).Directions[_direction].Sprites;
        _body.Sprite = frames[(int)((Clock.Time - _poseStart) * FramesPerSecond) % frames.Length];
        _body.FlipX = _direction > 4;
    }

    protected override void OnDestroyed() => _sprites.Release();

    private IEnumerator Live()
    {
        while (true)
        {
            yield return Walk(RandomPlace());
            Take("Stand");
            yield return Wait.Seconds(Rng.Range(0.5f, 2f));
            if (Rng.Value() < 0.4f)
                yield return Once(Rng.Value() < 0.5f ? "Attack" : "Special");
        }
    }

    private IEnumerator Act(string pose)
    {
        yield return Once(pose);
        Run(Live());
    }

    private IEnumerator Once(string pose)
    {
        if (_sprites.Result is not { } sprites)
            yield break;
        Take(pose);
        yield return Wait.Seconds(sprites.GetPoseSprites(pose).Directions[_direction].Sprites.Length / FramesPerSecond);
        Take("Stand");
    }

    private IEnumerator Walk(Vec3 to)
    {
        (_from, _to) = (Transform.LocalPosition, to);
        var way = _to - _from;
        // Direction 0 looks up and the numbers run counter-clockwise, an eighth of a turn each.
        _direction = ((int)MathF.Round(MathF.Atan2(-way.x, way.y) / MathF.Tau * 8) + 8) % 8;
        Take("Walk");
        for (var gone = 0f; gone < way.Length; gone += Clock.Delta * Speed)
        {
            var at = Vec2.Lerp(_from, _to, gone / way.Length);
            Transform.LocalPosition = new Vec3(at.x, at.y, at.y * 0.0001f);
            yield return null;
        }
    }

    private void Take(string pose)
    {
        if (_pose == pose)
            return;
        (_pose, _poseStart) = (pose, Clock.Time);
    }

    private static Vec3 RandomPlace() => Meadow.PlaceOf(Rng.Range(130f, 640f), Rng.Range(560f, 1020f));
}
