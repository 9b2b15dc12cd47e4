using System.Text.RegularExpressions;
using Brightoak;
using Brightoak.Rules;
using Brightoak.Server;
using Proto;
using Proto.Player;
using static Proto.Player.Inventory.Types;

// The same screens for players whom other things happen to.
public abstract partial class PressTest
{
    /// <param name="Hours">Ahead of London.</param>
    /// <param name="Role">In the clan, if the account is in one.</param>
    private sealed record State(string Name, int Hours, ClanMemberRole Role, Action<DbPlayer, Realm, PlayerRules> Change);

    /// <summary>Screens that go on by themselves, and so look different whenever they are looked at.</summary>
    [GeneratedRegex("^(chest-summary|level-completed|level-failed)")]
    private static partial Regex InMotion { get; }

    private static readonly State[] s_states =
    [
        new(
            "poor, a plain clan member, and thirteen hours ahead",
            13,
            ClanMemberRole.Member,
            static (player, realm, _) =>
            {
                Impoverish(player.Inventory);
                // Nor has anybody won for the clan yet.
                realm.Db.Execute($"UPDATE members SET pending_chest = ''");
                realm.Db.Execute($"DELETE FROM clan_wins");
            }
        ),
        new(
            "rich, with just enough hero cards and everything new, and eleven hours behind",
            -11,
            ClanMemberRole.CoLeader,
            static (player, realm, rules) =>
            {
                Enrich(player.Inventory, rules);
                Boost(player.Inventory.Spells[0], player.Inventory, realm);
            }
        ),
        new("at the end of everything, and a clan elder", 0, ClanMemberRole.Elder, static (player, realm, _) => Complete(player, realm)),
    ];

    /// <summary>How each sample looks in the plain state, and what calls the server there.</summary>
    private readonly Dictionary<string, (Sight Look, List<Target> Callers)> _plain = [];
    private readonly HashSet<string> _triedInStates = [];

    /// <summary>The state that the account is in when a sample opens. Null leaves it as it is.</summary>
    private State? _state;

    private static void Impoverish(Inventory inventory)
    {
        var wallet = inventory.Wallet;
        wallet.Gold = wallet.Gems = wallet.Energy = 0;
        wallet.GearUpgradeMaterial = new();
        wallet.EventCurrency.Clear();
        foreach (var currency in wallet.TimedCurrency)
            currency.Amount = 0;
        foreach (var hero in inventory.Heroes)
            hero.CardsOwned = 0;
        foreach (var spell in inventory.Spells)
            spell.CardsOwned = 0;
        foreach (var token in inventory.ElementalTokens)
            token.NumberOwned = 0;
        foreach (var stone in inventory.Stones)
            stone.NumberOwned = 0;
    }

    private static void Enrich(Inventory inventory, PlayerRules rules)
    {
        const int Plenty = 1_000_000;
        var wallet = inventory.Wallet;
        wallet.Gold = wallet.Gems = Plenty;
        wallet.Energy = wallet.MaxEnergy;
        wallet.GearUpgradeMaterial = new()
        {
            Common = Plenty,
            Rare = Plenty,
            Epic = Plenty,
        };
        // One card less would not do.
        foreach (var hero in inventory.Heroes)
            hero.CardsOwned = rules.IsMaxHeroLevel(hero.Level)
                ? rules.GetCardsRequiredForUpgradingHeroSpecialAbility(hero.SpecialAbilityLevel)
                : rules.GetCardsRequiredForLevelingUpCard(hero.Level);
        foreach (var spell in inventory.Spells)
            spell.CardsOwned = Plenty;
        foreach (var quest in inventory.QuestInfo.SelectMany(static info => info.Quests))
            quest.State = QuestState.PendingCollect;
        inventory.NewItems = new()
        {
            Heroes = { inventory.Heroes.Select(static hero => hero.Id) },
            Spells = { inventory.Spells.Select(static spell => spell.TypeId) },
            GearUids = { inventory.GearOwned.Select(static piece => piece.Uid) },
            HeroSouls = { inventory.HeroSouls?.SoulsOwned.Select(static soul => soul.Id) ?? [] },
        };
    }

    /// <summary>Gives a spell a boost that its next level would end.</summary>
    private static void Boost(Spell spell, Inventory inventory, Realm realm)
    {
        spell.Level = realm.Config.DynamicMetaGameSetup.UnlockSpellBoost.DisabledAtSpellLevel - 1;
        inventory.UnlockSpellBoosts.Add(
            new UnlockSpellBoost
            {
                SpellId = spell.TypeId,
                LevelsBoosted = 2,
                ExpireAt = realm.Now + 86400,
            }
        );
    }

    private static void Complete(DbPlayer player, Realm realm)
    {
        var setup = realm.Config.DynamicMetaGameSetup;
        foreach (var hero in player.Inventory.Heroes)
            (hero.Level, hero.SpecialAbilityLevel) = (setup.LevelCaps.MaxHeroLevel, setup.HeroPowerUpgradeRules.MaxUpgradeLevel);
        foreach (var spell in player.Inventory.Spells)
            spell.Level = setup.LevelCaps.MaxSpellLevel;
        foreach (var piece in player.Inventory.GearOwned)
            piece.Level = realm.Content.Catalogue.GearKinds.First(kind => kind.Id == piece.Id).Rarity switch
            {
                Rarity.Common => setup.GearRules.CommonMaxLevel,
                Rarity.Rare => setup.GearRules.RareMaxLevel,
                _ => setup.GearRules.EpicMaxLevel,
            };
        foreach (var quest in player.Inventory.QuestInfo.SelectMany(static info => info.Quests))
            quest.State = QuestState.RewardCollected;
        player.Progress.SoulTier = new() { CurrentTier = realm.Config.SoulTiers.Tiers.Count };
        foreach (var item in player.Progress.SpecialEvent?.Events.Where(static item => item.EventCurrencyAdvanced.Count > 0) ?? [])
        {
            // In the second level of the meter for what is spent.
            item.ConsumedSpenderRewardIds.Clear();
            item.ConsumedSpenderRewardIds.AddRange([1, 2, 3, 4, 5]);
            item.EventCurrencyAdvanced[0].Amount = 3000;
        }
    }

    private void TakeState()
    {
        var minutes = _state?.Hours * 60 ?? LocalZone.Minutes;
        Realm.Transact(() =>
        {
            Realm.Db.Execute(
                $"UPDATE accounts SET utc_offset = {minutes * 60}, chat_read = {_chatAtFirst.Read} WHERE id = {Server.PlayerId}"
            );
            Membership.SetRole(Realm.Db, Server.PlayerId, _state?.Role ?? ClanMemberRole.CoLeader);
            Realm.Db.Execute($"DELETE FROM chat WHERE id > {_chatAtFirst.LastLine}");
        });
        if (_state is { } state)
            Server.Edit(player => state.Change(player, Realm, Realm.Player(Server.PlayerId).Rules));
    }

    /// <summary>Shows where the samples differ for a player in another state, and presses what may have another answer there.</summary>
    private void SeeInState(State state, IReadOnlyList<(string Name, string Account, Action Open)> samples)
    {
        _lines.AddRange([$"# for a player who is {state.Name}", ""]);
        _state = state;
        var account = "";
        foreach (var sample in samples.Where(static sample => !InMotion.IsMatch(sample.Name)))
        {
            var (plain, callers) = _plain[sample.Name];
            _sample = sample;
            _ids.Clear();
            if (account == sample.Account && IsCalm() && GoHomeUntouched())
                OpenInNewMenu();
            else
                OpenAfresh();
            account = sample.Account;
            _atFirst = Look();
            if (_atFirst.Place != plain.Place)
            {
                _lines.AddRange([sample.Name, "    isn't there", ""]);
                continue;
            }
            NoteLayout($"# {sample.Name}, for a player who is {state.Name}", _atFirst);
            var lines = Differences(plain.Texts, _atFirst.Texts).ToList();
            foreach (var target in FindTargets(_atFirst).Where(target => callers.Exists(caller => caller.Kind == target.Kind)))
            {
                if (!_triedInStates.Add($"{state.Name} {_atFirst.Place} {target.Kind} {target.State}"))
                    continue;
                Return();
                if (Find(target) is { } widget)
                    lines.AddRange(Do(NameOf(widget), () => Use(widget)).Lines);
            }
            if (lines.Count > 0)
                _lines.AddRange([sample.Name, .. lines.Select(static line => "    " + line), ""]);
        }
        _state = null;
    }
}
