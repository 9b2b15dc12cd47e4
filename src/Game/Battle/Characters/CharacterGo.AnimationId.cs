public abstract partial class CharacterGo
{
    /// <summary>The name of a pose. Equal names are equal poses.</summary>
    public sealed class AnimationId(string? value)
    {
        public static readonly AnimationId Stand = new("Stand");
        public static readonly AnimationId Walk = new("Walk");
        public static readonly AnimationId Attack = new("Attack");
        public static readonly AnimationId Special = new("Special");
        public static readonly AnimationId Death = new("Death");
        public static readonly AnimationId CombatStand = new("CombatStand");
        public static readonly AnimationId CombatRun = new("CombatRun");
        public static readonly AnimationId Arrive = new("Arrive");
        public static readonly AnimationId Victory = new("Victory");

        private readonly string? _value = value;

        /// <summary>
        /// A null id gives null instead of failing, and so does an id that holds no name.
        /// </summary>
        public static implicit operator string?(AnimationId? id) => id?._value;

        /// <summary>
        /// Lets plain strings serve as poses. Each conversion makes a new object, and a null string
        /// gives an id without a name, not a null id.
        /// </summary>
        public static implicit operator AnimationId(string? name) => new(name);

        public override bool Equals(object? other) =>
            _value is not null
            && other switch
            {
                string name => name == _value,
                AnimationId id => id._value == _value,
                _ => false,
            };

        /// <summary>
        /// Equals accepts a bare string, so the hash has to be that of the name itself; without a
        /// name it is 0.
        /// </summary>
        public override int GetHashCode() => _value?.GetHashCode() ?? 0;

        public override string ToString() => _value ?? "";
    }
}
