/*
 * Keeps a character's level as a base plus separate additions, so that the level for stats and the
 * level on the health bar can differ. The Create methods build one, the Clone methods derive
 * changed copies, and both shown levels are summed afresh from the fields at each read. Serialize
 * and Deserialize carry the six numbers and must stay in step.
 */
using Network;

/// <summary>A level as a base and the additions to it, of which the health bar shows only some.</summary>
public sealed class CharacterLevel
{
    public int BaseLevel = 1;
    public int AddFromRarity;
    public int AddFromGameMode;
    public int AddFromElementalEnhancement;
    public int AddFromUnlockHeroBoost;
    public int AddFromSecretBoost;

    /// <summary>The level that stats scale with.</summary>
    public int GameplayLevel =>
        Math.Max(
            1,
            BaseLevel + AddFromRarity + AddFromGameMode + AddFromElementalEnhancement + AddFromSecretBoost + AddFromUnlockHeroBoost
        );

    /// <summary>
    /// Leaves out rarity, elements and secret boost. Base 10, rarity 5 and game mode 2 show as 12,
    /// while GameplayLevel is 17.
    /// </summary>
    public int HealthBarDisplayLevel => Math.Max(1, BaseLevel + AddFromGameMode + AddFromUnlockHeroBoost);

    /// <summary>
    /// Takes the base as given, even below 1; only the two computed levels are held at 1 or more.
    /// </summary>
    public static CharacterLevel Create(int baseLevel) => new() { BaseLevel = baseLevel };

    public static CharacterLevel Create(int baseLevel, Proto.SimpleEnemyLevelModification? enemyMod)
    {
        if (baseLevel < 1)
        {
            Log.Characters.Warning("Character with baselevel <= 0");
            // Raised before the modification below, so that both the call and the subtraction work
            // from the same base.
            baseLevel = 1;
        }
        // Stores only the difference, so base and addition together give the modified level: 10
        // turned into 13 keeps base 10 and adds 3.
        return new CharacterLevel
        {
            BaseLevel = baseLevel,
            AddFromGameMode = CombatMaths.ModifyCharacterLevel(baseLevel, enemyMod) - baseLevel,
        };
    }

    /// <summary>
    /// The order differs from that of the fields. The values carry no names, so a change here needs
    /// the same change in Deserialize, or numbers land in the wrong fields.
    /// </summary>
    public static void Serialize(CharacterLevel data, TypedBinaryWriter w)
    {
        w.WriteInt(data.BaseLevel);
        w.WriteInt(data.AddFromGameMode);
        w.WriteInt(data.AddFromRarity);
        w.WriteInt(data.AddFromElementalEnhancement);
        w.WriteInt(data.AddFromSecretBoost);
        w.WriteInt(data.AddFromUnlockHeroBoost);
    }

    /// <summary>
    /// An object initializer runs its assignments from top to bottom, so the order of these lines
    /// is the order of reading.
    /// </summary>
    public static CharacterLevel Deserialize(TypedBinaryReader r) =>
        new()
        {
            BaseLevel = r.ReadInt(),
            AddFromGameMode = r.ReadInt(),
            AddFromRarity = r.ReadInt(),
            AddFromElementalEnhancement = r.ReadInt(),
            AddFromSecretBoost = r.ReadInt(),
            AddFromUnlockHeroBoost = r.ReadInt(),
        };

    public CharacterLevel Clone() => (CharacterLevel)MemberwiseClone();

    /// <summary>Caps the shown level. What is cut off becomes the secret boost, so the stats keep it.</summary>
    public CharacterLevel CloneWithCappedBaseLevel(int cappedBaseLevel)
    {
        var clone = Clone();
        // With base 30, cap 20 and no boost so far, the copy has base 20 and secret boost 10:
        // GameplayLevel stays, the health bar shows 10 less. A cap at or above the base gives a
        // plain copy.
        if (cappedBaseLevel < BaseLevel)
        {
            clone.AddFromSecretBoost = BaseLevel - cappedBaseLevel;
            clone.BaseLevel = cappedBaseLevel;
        }
        return clone;
    }

    /// <summary>
    /// The summoned character gets its own base but keeps all the additions of this level.
    /// </summary>
    public CharacterLevel CloneForSummon(int summonBaseLevel)
    {
        var clone = Clone();
        clone.BaseLevel = summonBaseLevel;
        return clone;
    }

    public override string ToString() =>
        $"{GameplayLevel} (Base={BaseLevel}, Rarity={AddFromRarity}, GameMode={AddFromGameMode}, Elements={AddFromElementalEnhancement}, "
        + $"SecretBoost={AddFromSecretBoost}, UnlockHeroBoost={AddFromUnlockHeroBoost})";
}
