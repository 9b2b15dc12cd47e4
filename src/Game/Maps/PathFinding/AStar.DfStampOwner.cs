public sealed partial class AStar
{
    /// <summary>Who put a stamp into the grid: a character, or a part of the map that can be toggled.</summary>
    public readonly record struct DfStampOwner(DfStampOwner.Type OwnerType, SyncedObjectId Sid, string MapCollisionName)
    {
        public enum Type
        {
            /// <summary>
            /// Being 0, this is also the type of a default-initialised owner, which is therefore
            /// not valid.
            /// </summary>
            Invalid = 0,
            Character = 1,
            SwitchableMapCollision = 2,
        }

        /// <summary>
        /// Checks only the field that belongs to the type: a character needs an id other than
        /// SyncedObjectId.Invalid, a map collision a non-empty name.
        /// </summary>
        public bool IsValid =>
            OwnerType switch
            {
                Type.Character => Sid != SyncedObjectId.Invalid,
                Type.SwitchableMapCollision => !string.IsNullOrEmpty(MapCollisionName),
                _ => false,
            };

        public static DfStampOwner Invalid() => new(Type.Invalid, SyncedObjectId.Invalid, "");

        /// <summary>
        /// The factories give the unused field a fixed value, so record equality between two
        /// characters depends on the id alone, and between two map collisions on the name.
        /// </summary>
        public static DfStampOwner Character(SyncedObjectId sid) => new(Type.Character, sid, "");

        public static DfStampOwner SwitchableMapCollision(string name) => new(Type.SwitchableMapCollision, SyncedObjectId.Invalid, name);

        public override string ToString() =>
            OwnerType switch
            {
                Type.Invalid => "Invalid Stamp Owner",
                Type.Character => $"Character {Sid}",
                Type.SwitchableMapCollision => $"SwitchableMapCollision '{MapCollisionName}'",
                _ => "Unknown Stamp Owner",
            };
    }
}
