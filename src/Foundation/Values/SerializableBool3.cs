/*
 * Holds true, false or unset as one enum number and passes that number unconverted to and from
 * Bool3 for parsing and text, so both types must keep the same numbering.
 */
using System.Text.Json.Serialization;

/// <summary>The authored form of <see cref="Bool3"/>, for settings that may leave a value as it is.</summary>
[JsonConverter(typeof(SerializableBool3Converter))]
public struct SerializableBool3(SerializableBool3.Enum value) : IEquatable<SerializableBool3>
{
    public enum Enum
    {
        True = 1,
        /// <summary>
        /// Zero, so a default struct reads as False, not as None.
        /// </summary>
        False = 0,
        None = 2,
    }

    public Enum value = value;

    public SerializableBool3(bool value)
        : this(value ? Enum.True : Enum.False) { }

    public SerializableBool3(string? text)
        : this((Enum)Bool3.Parse(text).value) { }

    public static SerializableBool3 False => new(Enum.False);
    public static SerializableBool3 True => new(Enum.True);
    public static SerializableBool3 None => new(Enum.None);

    /// <summary>
    /// The unsigned cast makes negative numbers huge, so -1 counts as unset just as None (2) does.
    /// </summary>
    public readonly bool HasValue => (uint)value < 2;

    /// <summary>
    /// None converts to false; check HasValue first where the two must differ.
    /// </summary>
    public static explicit operator bool(SerializableBool3 b) => b.value == Enum.True;

    public readonly bool Equals(SerializableBool3 other) => value == other.value;

    public override readonly bool Equals(object? obj) => obj is SerializableBool3 other && Equals(other);

    public override readonly int GetHashCode() => (int)value;

    public override readonly string ToString() => new Bool3((int)value).ToString();
}
