using Brightoak.ZelPooling;

namespace Brightoak.Content;

/// <summary>All effects of the game, as templates and as pools with the same names.</summary>
public static class EffectTemplates
{
    private const string Prefix = "Effects/";

    private static readonly Dictionary<string, Action<EffectBuilder>>[] s_groups =
    [
        StatusEffects.All,
        AimingMarks.All,
        FogEffects.All,
        CombatEffects.All,
        CreatureEffects.All,
        SpellEffects.All,
        AreaSpellEffects.All,
        StatusSpellEffects.All,
    ];

    /// <summary>The ids of the pools.</summary>
    public static IEnumerable<string> Ids => s_groups.SelectMany(group => group.Keys);

    public static void Register()
    {
        var art = new EffectArt();
        foreach (var (id, build) in s_groups.SelectMany(group => group))
        {
            Templates.Add(
                Prefix + id,
                root =>
                {
                    var effect = new EffectBuilder(root, art);
                    build(effect);
                    _ = effect.Root;
                    if (AimingMarks.All.ContainsKey(id))
                        effect.Directed();
                }
            );
        }
    }

    /// <summary>Creates the object that owns the pools and lives as long as the game.</summary>
    public static ZQPoolManager MakePools(params IEnumerable<ZQPoolEntry> further)
    {
        var entries = Ids.Select(id => new ZQPoolEntry
        {
            Id = id,
            AssetReference = Prefix + id,
            PreloadedPoolSize = AimingMarks.All.ContainsKey(id) ? 1 : 3,
        });
        var pools = new ZQPoolEntryCollection
        {
            Entries = [.. entries, .. further],
            ExceptionHandle = ZQPoolEntryCollection.EExceptionHandleType.CustomHandling,
        };
        return Build("Pools", null, made => made.Add<ZQPoolManager>().PoolEntryCollection = pools).Get<ZQPoolManager>()!;
    }
}
