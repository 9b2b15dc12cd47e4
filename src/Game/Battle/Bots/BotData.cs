using CharacterAssets;

namespace Bots;

/// <summary>The memory of the old bot algorithm. Times are in seconds; those named "To" and "At" are on the scaled clock.</summary>
public sealed class BotData
{
    public sealed class SpellInfo
    {
        public float CoolDownTo;

        /// <summary>When the player's mana rose above the spell's cost; 0 while it is not above.</summary>
        public float FullyChargedAt;

        /// <summary>The spell does nothing that the algorithm can put a value on.</summary>
        public bool loggedAsUnknown;
        public int Level;
        public float DamagePerTarget;
        public float HealPerTarget;
        public float ChargeGainPerTarget;
        public float ArmorPerTarget;
        public float TimeSummoned;
    }

    public sealed class HeroInfo
    {
        public float SpecialTriggerTimer;
        public float SpecialCoolDownTimer;

        /// <summary>A random wait before the special is used, which runs only while there is a target.</summary>
        public float FuzzyTimer;
        public float NextTargetCheckTimer;
        public bool HasFuzzyTarget;
        public bool WasCharged;
        public AimResult AimResult;
    }

    public float SpellCoolDownTo;
    public readonly Dictionary<NewSpellAsset, SpellInfo> SpellInfos = [];
    public readonly Dictionary<Proto.CharacterTypeId, HeroInfo> HeroInfos = [];
}
