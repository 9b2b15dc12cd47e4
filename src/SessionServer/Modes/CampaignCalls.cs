/*
 * Starts and ends campaign battles, both on ordinary levels and on levels inside a special event,
 * and reports which heroes win on a level. A start checks the level, takes the price, counts the
 * attempt and returns a cookie that holds the level and the time. The matching end receives that
 * cookie and settles the battle from its signed data, with a CampaignBook built anew for the same
 * level and difficulty. Ordinary wins also feed the hero_wins table, which the hero report reads
 * back.
 */
using Proto.Ad;
using Proto.Api.Session.Campaign.V2;

namespace Brightoak.Server;

internal static class CampaignCalls
{
    public static CampaignStartLevelResponse Start(PlayerRecord player, CampaignStartLevelRequest request)
    {
        var book = new CampaignBook(player, request.LevelRef, request.Difficulty);
        // Comes before the payment and the attempt count, so that a level that is not open is
        // refused while the player has lost nothing.
        book.RequireOpen();
        if (request.AdRewardReq is null)
            player.SpendEnergy(book.EnergyCost);
        else
            Ads.Watch(player, PlacementId.PlacementCampaignNoEnergy);
        book.CountAttempt();

        // Without an unlock so far, the time runs from the creation of the player: unlock 0,
        // created 1000 and now 1600 give 600. The floor of zero below keeps a negative difference
        // from wrapping to a huge number in the cast to uint.
        var lastUnlock = Math.Max(player.Progress.Campaign.LastCampaignLevelUnlockAt, player.CreateTimeUtc);
        return new()
        {
            Cookie = Plays.Open(
                player,
                new CampaignCookie
                {
                    SignedData = new()
                    {
                        Timestamp = player.Now,
                        LevelRef = request.LevelRef,
                        Difficulty = request.Difficulty,
                        LoadoutId = request.LoadoutId,
                        MatchId = Secrets.NewId(),
                    },
                    Signature = Secrets.NewSignature(),
                }
            ),
            DifficultyOfLevel = request.Difficulty,
            CampaignParams = new()
            {
                FailedAttempts = book.FailedAttempts,
                TimeSinceLastCampaignUnlock = (uint)Math.Max(0, player.Now - lastUnlock),
            },
            GenericParams = book.Easing(),
        };
    }

    public static CampaignEndLevelResponse End(PlayerRecord player, CampaignEndLevelRequest request) =>
        Plays.End(
            player,
            request.Cookie,
            () =>
            {
                Plays.RequireTime(player, request.DidWin != 0, request.GameplayResult);
                // Level, difficulty and loadout come from the cookie written at the start; the
                // request adds only the outcome.
                var play = request.Cookie.SignedData;
                var result = Plays.Result(player, GameModeType.Campaign, play.MatchId, request.DidWin != 0);
                // Has to run before the response is built, which shows the campaign progress as
                // this battle leaves it.
                new CampaignBook(player, play.LevelRef, play.Difficulty).Finish(result, request.GameplayResult);
                if (result.DidWin)
                    CountWinningHeroes(player, play);
                return new CampaignEndLevelResponse
                {
                    GameResult = result,
                    CampaignProgress = player.Progress.Campaign,
                    AdStatus = Ads.Status(player),
                    ProductPlacement = result.DidWin ? Placements.AfterCampaignWin(player) : new(),
                };
            }
        );

    /// <summary>A hero's score is their wins on the level, as a share of the most that any hero has.</summary>
    public static CampaignGetHeroStatResponse HeroStats(PlayerRecord player, CampaignGetHeroStatRequest request)
    {
        // The first row holds the highest count and divides all the others: 8, 4 and 2 wins give
        // scores of 1, 0.5 and 0.25. Ties are ordered by hero, which keeps the answer stable.
        var rows = player.Db.Query(
            $"SELECT hero, wins FROM hero_wins WHERE level = {request.LevelRef} AND difficulty = {request.Difficulty} ORDER BY wins DESC, hero",
            row => (Hero: (CharacterTypeId)row.GetInt32(0), Wins: row.GetInt64(1))
        );
        // Both lists come from the same rows, so a hero and its score share an index. With no rows
        // both stay empty and rows[0] is not read.
        return new()
        {
            Heroes = new()
            {
                CharacterIds = { rows.Select(row => row.Hero) },
                Scores = { rows.Select(row => (float)row.Wins / rows[0].Wins) },
            },
        };
    }

    public static EventsModeStartLevelResponse StartEventLevel(PlayerRecord player, EventsModeStartLevelRequest request)
    {
        var area = EventArea.Open(player, request.GameModeContext, GameModeType.Campaign);
        var book = new CampaignBook(player, request.LevelRef, request.Difficulty, area.Context);
        // The level named in the request must lie in the campaign area that this event area plays,
        // or an open event would give entry to levels that are not its own.
        Refusal.Unless(book.Area.Id == area.Play.LevelId, Error.NotUnlocked);
        book.RequireOpen();
        player.SpendEnergy(book.EnergyCost);
        book.CountAttempt();
        return new()
        {
            Cookie = Plays.Open(
                player,
                new EventsModeCookie
                {
                    SignedData = new()
                    {
                        Timestamp = player.Now,
                        LevelRef = request.LevelRef,
                        Difficulty = request.Difficulty,
                        GameModeContext = area.Context,
                        MatchId = Secrets.NewId(),
                    },
                    Signature = Secrets.NewSignature(),
                }
            ),
            DifficultyOfLevel = request.Difficulty,
        };
    }

    public static EventsModeEndLevelResponse EndEventLevel(PlayerRecord player, EventsModeEndLevelRequest request) =>
        Plays.End(
            player,
            request.Cookie,
            () =>
            {
                Plays.RequireTime(player, request.DidWin != 0, request.GameplayResult);
                var play = request.Cookie.SignedData;
                // Looks the event up by the time the battle began, so a battle that outlasts its
                // event can still be settled.
                var area = EventArea.Resume(player, play.GameModeContext, play.Timestamp);
                var book = new CampaignBook(player, play.LevelRef, play.Difficulty, area.Context);
                var result = Plays.Result(player, GameModeType.EventsModeLevel, play.MatchId, request.DidWin != 0, area.Context);
                book.Finish(result, request.GameplayResult);
                // Read after Finish, so that the score is taken once this battle has been entered
                // in the book.
                area.PostScore(book.AreaScore());
                return new EventsModeEndLevelResponse
                {
                    GameResult = result,
                    CampaignProgress = player.Progress.Campaign,
                    SpecialEventProgress = area.EventRecord,
                    ProductPlacement = result.DidWin ? Placements.AfterEventWin(player) : new(),
                };
            }
        );

    private static void CountWinningHeroes(PlayerRecord player, CampaignCookie.Types.SignedData play)
    {
        // The loadout is read as it stands at the end of the battle. LoadoutId serves as an index,
        // and one outside the list yields no heroes instead of an exception.
        var heroes = player.Progress.LoadoutsById.ElementAtOrDefault((int)play.LoadoutId)?.Heroes ?? [];
        // A hero placed twice counts once, and heroes that the player does not own are skipped.
        // The first win inserts a row with 1 and the next raises it to 2, which relies on a unique
        // key over level, difficulty and hero.
        foreach (var hero in heroes.Distinct().Where(hero => player.Inventory.FindHero(hero) is not null))
            player.Db.Execute(
                $"INSERT INTO hero_wins VALUES ({play.LevelRef}, {play.Difficulty}, {hero}, 1) ON CONFLICT DO UPDATE SET wins = wins + 1"
            );
    }
}
