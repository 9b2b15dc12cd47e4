/*
 * Turns side-effect flags into the addresses of their icons. One table serves both readers:
 * SideEffectIcons lists its addresses, and GetSideEffectIcons searches it first for an entry equal
 * to the whole value and then, if allowed, for the entries contained in it. The table's order is
 * also the order of the icons in a deduced result.
 */
using static CombatMaths;

public static partial class Globals
{
    private static readonly (SideEffectId Flag, string Address)[] s_sideEffectIcons =
    [
        Icon(SideEffectId.Vulnerable, "vulnerable"),
        Icon(SideEffectId.Dazed, "daze"),
        Icon(SideEffectId.Frozen, "frozen"),
        Icon(SideEffectId.Enraged, "rage"),
        Icon(SideEffectId.Protected, "protected"),
        Icon(SideEffectId.Taunted, "taunt"),
        Icon(SideEffectId.Frightened, "frightened"),
        Icon(SideEffectId.Slowed, "slow"),
        Icon(SideEffectId.Revenge, "revenge"),
        Icon(SideEffectId.Weakened, "weaken"),
        Icon(SideEffectId.Stunned, "stunned"),
        Icon(SideEffectId.Chilled, "chilled"),
        Icon(SideEffectId.HealingCurse, "healingcurse"),
        Icon(SideEffectId.Vampirism, "vampirism"),
        Icon(SideEffectId.Fortitude, "fortitude"),
        Icon(SideEffectId.Trapped, "trapped"),
        Icon(SideEffectId.HealDebuffs, "removedebuff"),
        Icon(SideEffectId.SummonCurse, "bonecurse"),
        Icon(SideEffectId.Speed, "speed"),
        Icon(SideEffectId.Frailty, "frailty"),
    ];

    public static IEnumerable<string> SideEffectIcons => s_sideEffectIcons.Select(static icon => icon.Address);

    /// <summary>The icon of exactly these side effects or, where deduction is allowed, the icons of all that are among them.</summary>
    public static void GetSideEffectIcons(SideEffectId sideEffects, List<string> addresses, bool tryDeduce)
    {
        // The caller's list is reused, so it is emptied even when there is nothing to show.
        addresses.Clear();
        if (sideEffects == 0)
            return;
        foreach (var (flag, address) in s_sideEffectIcons)
        {
            if (flag != sideEffects)
                continue;
            addresses.Add(address);
            return;
        }
        if (!tryDeduce)
            return;
        foreach (var (flag, address) in s_sideEffectIcons)
        {
            // Comparing with the flag, not with zero, demands all bits of an entry: an entry of 6
            // is not found in a value of 2.
            if ((flag & sideEffects) == flag)
                addresses.Add(address);
        }
    }

    /// <summary>
    /// The name is spelled out because it can differ from the flag: Dazed with "daze" gives
    /// "SideEffectIcons/icon_daze.png".
    /// </summary>
    private static (SideEffectId, string) Icon(SideEffectId flag, string name) => (flag, $"SideEffectIcons/icon_{name}.png");
}
