/// <summary>
/// Moves a value to its destination in a given time. The velocity continues smoothly from a move in progress, and the value arrives
/// without acceleration.
/// </summary>
public sealed class TimedInterpolator
{
    /// <summary>The curve of the move: value and rate at its start, then the second to fourth derivative there.</summary>
    private float S,
        U,
        I,
        R,
        K;
    private bool _angleFix;

    public TimedInterpolator() { }

    public TimedInterpolator(float t) => X = D = S = t;

    /// <summary>The value.</summary>
    public float X { get; private set; }

    /// <summary>The destination.</summary>
    public float D { get; private set; }

    /// <summary>The rate of change now.</summary>
    public float V { get; private set; }

    /// <summary>The rate of change wanted at the destination.</summary>
    public float EndV { get; private set; }
    public float ElapsedTime { get; private set; }
    public float ArriveTime { get; private set; }

    /// <summary>Treats the value as an angle in radians, interpolated along the shorter arc.</summary>
    public void SetAngleFix(bool af) => _angleFix = af;

    /// <summary>Brings an angle back by at most one turn.</summary>
    public float AngleCorrect(float angle) =>
        angle switch
        {
            > MathTools.Pi => angle - MathTools.TwoPi,
            < -MathTools.Pi => angle + MathTools.TwoPi,
            _ => angle,
        };

    public float GetCurrentValue() => Wrap(X);

    public float GetDestination() => Wrap(D);

    public bool Arrived() => ElapsedTime == ArriveTime;

    public bool WillArrive(float dt) => ArriveTime <= ElapsedTime + dt;

    public void SetPosition(float x)
    {
        X = D = S = Wrap(x);
        V = EndV = U = I = R = K = ElapsedTime = ArriveTime = 0;
    }

    public void SetPositionToDestination() => SetPosition(Wrap(D));

    public void SetDestination(float dest, float time) => SetDestinationWithSpeedAndTime(dest, 0, time);

    public void SetDestinationWithSpeedAndTime(float dest, float speed, float time)
    {
        if (time < 0.001f)
        {
            SetPosition(dest);
            return;
        }

        if (_angleFix)
        {
            X = AngleCorrect(X);
            dest = AngleCorrect(dest);
            if (dest - X >= MathTools.Pi)
                X += MathTools.TwoPi;
            else if (dest - X < -MathTools.Pi)
                X -= MathTools.TwoPi;
        }
        U = V;
        D = dest;
        EndV = speed;
        ArriveTime = time;
        S = X;
        ElapsedTime = 0;

        // The fourth-order curve that matches position, velocity and zero acceleration at the end.
        var remainder = (D - S - U * time) / (time * time);
        var gain = (EndV - U) / time;
        I = 12 * remainder - 6 * gain;
        R = (30 * gain - 48 * remainder) / time;
        K = (72 * remainder - 48 * gain) / (time * time);
    }

    public void Update(float deltaTime)
    {
        var before = ElapsedTime;
        var t = ElapsedTime = before + deltaTime;
        if (ArriveTime <= t)
        {
            if (before < ArriveTime)
            {
                X = D;
                V = EndV;
            }
            else
                D = X;
            ElapsedTime = ArriveTime;
            return;
        }
        X = S + t * (U + t * (I / 2 + t * (R / 6 + t * K / 24)));
        V = U + t * (I + t * (R / 2 + t * K / 6));
    }

    private float Wrap(float x) => _angleFix ? AngleCorrect(x) : x;
}
