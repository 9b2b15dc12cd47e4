using System.Diagnostics.CodeAnalysis;
using Google.Protobuf.Collections;
using Proto;
using Proto.LiveOps;
using Proto.Player.Progress;

// Swapping in the parts that replies carry. An absent part is logged and changes nothing; the reason is only for the log.
public sealed partial class Player
{
    public void UpdateProgressByServer(GameProgress? progress, string debugReason)
    {
        if (Accept(progress, "local player progress received", "local player progress", debugReason))
            GameProgress = progress.Clone();
    }

    public void UpdateMagicTowerProgressByServer(MagicTowerProgress? progress, string debugReason)
    {
        if (Accept(progress, "MagicTower struct recived", "_gameProgress.MagicTower", debugReason))
            GameProgress.MagicTower = progress.Clone();
    }

    public void UpdateElementalDungeonProgressByServer(ElementalDungeonProgress? progress, string debugReason)
    {
        if (Accept(progress, "ElementalDungeon struct recived", "_gameProgress.ElementalDungeon", debugReason))
            GameProgress.ElementalDungeon = progress.Clone();
    }

    public void UpdateSoulTierProgressByServer(SoulTierProgress? progress, string debugReason)
    {
        if (Accept(progress, "SoulTier struct recived", "_gameProgress.SoulTier", debugReason))
            GameProgress.SoulTier = progress.Clone();
    }

    public void UpdateCampaignProgressByServer(CampaignProgress? progress, string debugReason)
    {
        if (Accept(progress, "CampaignProgress struct received", "_gameProgress.CampaignProgress", debugReason))
            GameProgress.Campaign = progress.Clone();
    }

    public void UpdateAdBannerProgressByServer(AdBannerProgresses? adBannerProgresses, string debugReason)
    {
        if (!Accept(adBannerProgresses, "AdBannerProgress struct received", "_gameProgress.AdBannerProgress", debugReason))
            return;
        GameProgress.AdBanners = adBannerProgresses.Clone();
        InvokeAdBannerProgressChanged();
    }

    public void UpdateEventProgressByServer(SpecialEventProgress? progress, string debugReason)
    {
        if (!Accept(progress, "SpecialEventProgress struct received", "_gameProgress.SpecialEvent", debugReason))
            return;
        // A refresh that was answered during a store payment waits behind it, and would put the bought product back in stock.
        var callNumber = SessionClient.NumberOfCallThatBrought(progress) ?? _eventProgressCallNumber;
        if (callNumber < _eventProgressCallNumber)
            return;
        _eventProgressCallNumber = callNumber;
        GameProgress.SpecialEvent = progress.Clone();
        InvokeEventProgressChanged();
    }

    public void UpdateSingleEventProgressByServer(SpecialEventProgress.Types.SpecialEvent? progress, string debugReason)
    {
        if (!Accept(progress, "SpecialEventProgress struct received", "_gameProgress.SpecialEvent", debugReason))
            return;
        if (ReplaceFirst(GameProgress.SpecialEvent?.Events, held => held.Id == progress.Id, progress.Clone()))
            InvokeEventProgressChanged();
        else
            Log.Player.Error("Unable to find event progress for id  " + progress.Id);
    }

    /// <summary>An empty list only counts for a player without a clan, so update the clan first.</summary>
    public void UpdateClanMegaBossProgressByServer(RepeatedField<MegaBossProgress>? clanMegaBossProgress, string debugReason)
    {
        if (clanMegaBossProgress is null || (clanMegaBossProgress.Count == 0 && ClanInfo is not null))
            return;
        Log.Player.Log(
            clanMegaBossProgress.Count > 0
                ? "Updating MegaBossProgress from a server request: " + debugReason
                : "Removing MegaBossProgress, because player left clan " + debugReason
        );
        ClanMegaBossProgress = clanMegaBossProgress;
        InvokeClanMegaBossProgressChanged();
    }

    public void UpdateClanMegaBossProgressByServer(MegaBossProgress? clanMegaBossProgress, string debugReason)
    {
        if (!Accept(clanMegaBossProgress, "MegaBossProgress struct received", "Clan MegaBossProgress", debugReason))
            return;
        var copy = clanMegaBossProgress.Clone();
        if (!ReplaceFirst(ClanMegaBossProgress, held => held.BossId == copy.BossId, copy))
            ClanMegaBossProgress.Add(copy);
        InvokeClanMegaBossProgressChanged();
    }

    /// <summary>Null means that the player has no clan.</summary>
    public void UpdatePlayerClanInfoByServer(PlayerClanInfo? playerClanInfo, string debugReason)
    {
        LogUpdate("player clan info", debugReason);
        var wasMember = IsClanMember;
        PlayerClanInfo = playerClanInfo?.Clone();
        // Some products bring gifts for the clan.
        InventoryShopVersionChanged |= IsClanMember != wasMember;
        InvokePlayerClanInfoChanged();
    }

    public void UpdateSavedLoadoutsByServer(RepeatedField<SavedLoadout>? loadouts, string debugReason)
    {
        if (loadouts?.Count > 0)
            SavedLoadouts = loadouts;
        else
            Log.Player.Error("Empty SavedLoadouts struct received from the server: " + debugReason);
    }

    /// <summary>An empty list does not replace events that are held.</summary>
    public void SetAvailableEvents(SpecialEvents? newEvents, string debugReason)
    {
        if (!Refill(CurrentSpecialEvents, newEvents?.Events ?? [], "_currentSpecialEvents", debugReason))
            Log.Player.Error("Empty SpecialEvents struct received from the server: " + debugReason);
    }

    /// <summary>An empty list does not replace banners that are held.</summary>
    public void SetAvailableAdBanners(AdBanners? adBanners, string debugReason)
    {
        if (!Refill(AdBanners, adBanners?.AdBanners_ ?? [], "_adBanners", debugReason))
            Log.Player.Warning("Empty AdBanners struct received from the server: " + debugReason);
    }

    /// <summary>Notes what a campaign result has opened. Call it before the result's progress is installed.</summary>
    public void UpdateCampaignNewUnlocks(GameResult result)
    {
        var rewards = result.Reward?.CampaignRewards;
        var isFirstWin =
            result is { DidWin: true, CampaignParams: { LevelRef.Length: > 0 } level }
            && !MetaGame.IsLevelDifficultyCompleted(level.LevelRef, level.LevelDifficulty, result.GameModeContext);
        if (isFirstWin || rewards?.UnlockedLevelRefs.Count > 0)
            Pending.UnlockedNewLevel.Set();
        if (rewards?.CompletedPoiId is not { Length: > 0 } areaId)
            return;
        Pending.UnlockedNewLevel.Set(false);
        (MetaGame.GetAllSideQuestAreaIds().Contains(areaId) ? Pending.CompletedSideQuest : Pending.UnlockedNewArea).Set();
    }

    private static bool Accept([NotNullWhen(true)] object? part, string whenEmpty, string name, string debugReason)
    {
        if (part is null)
            Log.Player.Error($"Empty {whenEmpty} from the server: {debugReason}");
        else
            LogUpdate(name, debugReason);
        return part is not null;
    }

    private static void LogUpdate(string name, string debugReason) =>
        Log.Player.Log($"Updating {name} from a server request: {debugReason}");

    private static bool Refill<T>(List<T> held, RepeatedField<T> received, string name, string debugReason)
    {
        if (received.Count == 0 && held.Count > 0)
            return false;
        LogUpdate(name, debugReason);
        held.Clear();
        held.AddRange(received);
        return true;
    }

    private static bool ReplaceFirst<T>(RepeatedField<T>? list, Predicate<T> matches, T replacement)
    {
        for (var i = 0; i < list?.Count; i++)
        {
            if (!matches(list[i]))
                continue;
            list[i] = replacement;
            return true;
        }
        return false;
    }
}
