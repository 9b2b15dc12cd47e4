using static CombatMaths;

public sealed partial class SideEffectComponent
{
    /// <summary>One application, whether it comes from a power's own fields or from a side-effect definition.</summary>
    public readonly record struct SideEffectTriggerParcel(
        SyncedObjectId sourceId,
        int gameplayLevel,
        CharacterLevel? sourceCharacterLevel,
        TeamId sourceTeam,
        SideEffectId sideEffectId,
        bool respectArchetype,
        bool respectResistance,
        bool forceRespectResistance,
        float sideEffectTimer,
        float sideEffectLevelTimeMultiplier,
        int sideEffectLevelAdd,
        float sideEffectMinTime,
        SideEffectParamsDef? sideEffectParams,
        bool bypassMagicalResistance
    );

    private readonly record struct CurseSummonEntry(SummonDef Summon, CharacterLevel SummonLevel, TeamId SourceTeam);

    /// <summary>One kind: its instances on the server, its visuals on a client.</summary>
    private sealed class SideEffectEntry
    {
        public readonly List<SideEffectInstanceEntry> Instances = [];
        public readonly Debounce<bool> ShowOnClient = new Debounce<bool>(false, ClientSideEffectShowTime).SetAlternateTimeThreshold(
            false,
            ClientSideEffectHideTime
        );
        public SideEffectId Id;
        public Effects.RootVfx? Vfx;

        /// <summary>Detects whether the pooled effect has since ended and been reused.</summary>
        public int VfxUseCount;
        public bool ShownVisuals;
        public bool ShownText;

        public void Reset()
        {
            Id = SideEffectId.None;
            Instances.Clear();
            ShowOnClient.Reset(false);
            Vfx = null;
            ShownVisuals = false;
            ShownText = false;
        }
    }

    private sealed class SideEffectInstanceEntry
    {
        public SideEffectParamsDef? ParamsDef;
        public float Timer;
        public SyncedObjectId SourceId;
        public TeamId SourceTeam;
        public CharacterLevel? SourceCharacterLevel;
        public int SourceLevel;

        /// <summary>Drops the references; every field is set again when the instance is reused.</summary>
        public void Reset()
        {
            ParamsDef = null;
            SourceCharacterLevel = null;
        }
    }

    private sealed class SideEffectCooldown
    {
        private float _timer = SideEffectTextCooldownTime;

        public bool IsCoolingDown => _timer > 0;

        public void Reset() => _timer = SideEffectTextCooldownTime;

        public void Tick() => _timer = MathF.Max(_timer - Ticker.Dt.Fixed, 0);
    }
}
