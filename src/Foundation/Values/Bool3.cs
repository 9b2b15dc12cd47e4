/// <summary>A tri-state boolean: false, true or unset. The default is false.</summary>
public readonly struct Bool3(int value) : IEquatable<Bool3>
{
    public readonly int value = value;

    public Bool3(bool value)
        : this(value ? 1 : 0) { }

    // Without it a copy would be converted through bool and lose the third state.
    public Bool3(Bool3 other)
        : this(other.value) { }

    public static Bool3 False => new(0);
    public static Bool3 True => new(1);
    public static Bool3 None => new(2);

    /// <summary>Reads "True" and "False" case-sensitively; anything else is the third state.</summary>
    public static Bool3 Parse(string? text) =>
        text switch
        {
            "True" => True,
            "False" => False,
            _ => None,
        };

    public static explicit operator Bool3(bool value) => new(value);

    public static implicit operator bool(Bool3 b) => b.value == 1;

    public static bool operator ==(Bool3 a, Bool3 b) => a.value == b.value;

    public static bool operator !=(Bool3 a, Bool3 b) => a.value != b.value;

    public bool Equals(Bool3 other) => value == other.value;

    public override bool Equals(object? obj) => obj is Bool3 other && Equals(other);

    public override int GetHashCode() => value;

    public override string ToString() =>
        value switch
        {
            0 => "False",
            1 => "True",
            _ => "None",
        };
}
