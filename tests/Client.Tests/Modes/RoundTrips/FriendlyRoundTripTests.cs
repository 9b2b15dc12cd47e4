using Brightoak;
using Brightoak.Server;
using Google.Protobuf;
using Proto;
using GameModeType = Proto.GameplayConfig.Types.GameModeType;

public sealed class FriendlyRoundTripTests : RoundTripTest
{
    [Fact]
    public void A_friendly_race_is_created_in_the_clan_chat_wins_nothing_and_is_watched_from_there()
    {
        PlayRoundTrip(GameModeType.RaceMode, new Route(CreateRace, []));

        var chat = Assert.IsType<ClanPanel>(TopPanel).Chat;

        // The recording gets its name when the battle server has exited.
        var realm = Server.Server.Realm;
        var (id, token) = realm.Transact(() =>
            realm.Db.Query($"SELECT id, token FROM matches ORDER BY rowid DESC", row => (row.GetString(0), row.GetString(1)))[0]
        );
        Until(() => File.Exists(Playbacks.FileOf(realm, token)));
        // As if the player had joined, and so stood second in the match.
        realm.Transact(() =>
        {
            var summary = realm.Db.Query(
                $"SELECT summary FROM matches WHERE id = {id}",
                static row => MatchViewResult.Parser.ParseFrom(row.GetFieldValue<byte[]>(0))
            )[0];
            summary.Players.Add(summary.Players[0]);
            summary.Players.RemoveAt(0);
            realm.Db.Execute($"UPDATE matches SET summary = {summary.ToByteArray()} WHERE id = {id}");
        });
        ShareInChatModal.Open().OnPlaybackShareClick(id);
        Until(() => !Root.IsModalOpen() && chat.Messages.LastOrDefault() is ChatPlaybackMessage);
        ((ChatPlaybackMessage)chat.Messages[^1]).OnClick();
        WaitForLoadedBattle(GameModeType.RaceMode);
        Assert.Equal((true, (ClientId)1), (Scene.IsObserver, Scene.LocalPlayerClientId));
        Assert.False(Scene.Object.GetInChildren<EmoteSelector>(true)!.ShowHideButton.Object.ActiveInHierarchy);
        Until(() => ClientLevelScene.FindCurrentClientScene() is null, 35 * 60 * 5);
        WaitUntilIdle();

        Assert.Equal((Globals.MAINMENU_SCENE_PATH, 1), (Scenes.Active.Path, Calls.Count(path => path == "login")));
        Assert.IsType<ClanPanel>(TopPanel);
    }

    private void CreateRace()
    {
        Open<ClanPanel>(MainMenuScene.Instance!.PanelRoots[(int)MenuColumn.Clan].ButtonRoot);
        Press(ClanScreens.ClanText("friendly").GetLocalizedString());
        Press(LocalizationEntries.UI_FRIENDLY_CREATE.GetLocalizedString());
        Press(LocalizationGlobals.GetLocalizedKey(GameModeType.RaceMode).GetLocalizedString());
    }
}
