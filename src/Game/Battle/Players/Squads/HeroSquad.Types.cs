public sealed partial class HeroSquad
{
    public enum StateType : byte
    {
        /// <summary>Follows the squad path in formation.</summary>
        FreeRoam = 0,

        /// <summary>Stays in formation, but leaves it to fight.</summary>
        HoldPosition = 1,

        /// <summary>Fights from the formation.</summary>
        DefendPosition = 2,

        /// <summary>Surrounds one opponent.</summary>
        StandOff = 3,
    }

    /// <summary>Who gives an order. A lower value wins.</summary>
    public enum OrderRequestSource
    {
        StagedFight = 0,
        LevelTriggerCameraLock = 1,
        LevelTriggerHoldPosition = 2,
        GameMode = 3,
        AutoEncounter = 4,
        Default = 5,
        Invalid = 6,
        COUNT = 7,
    }

    public enum AutoEncounterState
    {
        Inactive = 0,
        ActiveCombat = 1,
        CombatLull = 2,
    }

    /// <summary>An order. Orders are compared by identity: giving an equal one again is a change.</summary>
    public sealed class StateRequestData
    {
        public StateType State;
        public Vec2 Position;
        public Vec2 AreaSize;
        public Vec2 AreaDir;

        /// <summary>The opponent of a stand-off.</summary>
        public CharacterGo? Character;
        public bool EnableSquadOrderTimeout;
    }

    public sealed class Entry(CharacterGo hero, int formationSlotIdx)
    {
        public readonly CharacterGo Hero = hero;

        /// <summary>The member's index in the squad and in every pattern.</summary>
        public readonly int FormationSlotIdx = formationSlotIdx;

        /// <summary>False from the hero's death until it is back near the camera.</summary>
        public bool HasBeenInCamera = true;
        public Vec2 FutureFormationPosition;

        /// <summary>From -1 (slowing down) to 1 (catching up).</summary>
        public float Catchup;
        public PathSequence.Trolley Trolley;
    }

    public sealed class Slot
    {
        /// <summary>World units, x to the right and y forward.</summary>
        public Vec2 Offset;

        // How far out of place a hero must be to start adjusting its speed, and to keep adjusting it.
        public (float Start, float Keep) CatchupFactor = (1, 0.5f);
        public (float Start, float Keep) SlowDownFactor = (1, 0.5f);
    }

    /// <summary>One slot for each member, dead ones included.</summary>
    public sealed class Pattern(string config, string pattern, int count)
    {
        public readonly List<Slot> Slots = [.. Enumerable.Range(0, count).Select(_ => new Slot())];
        public readonly string SourceConfiguration = config;
        public readonly string SourcePattern = pattern;
    }

    /// <summary>The point ahead on the path that the formation walks towards.</summary>
    public sealed class SquadPosition
    {
        public Vec2 Position;
        public Vec2 Direction;
        public bool NarrowFromMarkup;
        public bool NarrowFromDistanceField;
    }
}
