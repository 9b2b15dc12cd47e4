using Network;

/// <summary>A pool of hit points or armour.</summary>
public abstract class HealthBase
{
    public abstract float Hitpoints { get; }
    public abstract float Capacity { get; }

    /// <summary>0 for a pool without capacity.</summary>
    public abstract float HitpointsNormalised { get; }

    public virtual void Add(float delta) => Modify(delta);

    public virtual void Sub(float delta) => Modify(-delta);

    /// <summary>Not clamped.</summary>
    public abstract void Set(float value);

    /// <summary>Leaves the hit points as they are, even above the new capacity.</summary>
    public abstract void SetNewCapacity(float value);

    /// <summary>A pool that had no capacity is filled.</summary>
    public abstract void SetNewCapacityButKeepHealthFraction(float value);

    public abstract void SetFraction(float fraction);

    public abstract void SetToCapacity();

    public abstract void Modify(float value);

    public void Serialize(TypedBinaryWriter w)
    {
        w.WriteFloat(Hitpoints);
        w.WriteFloat(Capacity);
    }

    public void Deserialize(TypedBinaryReader r)
    {
        var hitpoints = r.ReadFloat();
        SetNewCapacity(r.ReadFloat());
        Set(hitpoints);
    }
}
