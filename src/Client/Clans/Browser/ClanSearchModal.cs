/*
 * Sends the typed name to the server and passes matching clans to the callback set with
 * SetOnSearchSuccess. The button and submitting the input field both lead to Search, and the
 * window closes once a reply is shown.
 */
using Brightoak.UI;
using Proto;
using Proto.Api.Session;
using static ClanScreens;
using static LocalizationEntries;

/// <summary>Asks for a name and hands the clans that match it to its caller.</summary>
public class ClanSearchModal : Modal, ITemplate
{
    private InputField _clanNameInput = null!;
    private ScalingButton _searchButton = null!;
    /// <summary>
    /// May stay null, in which case found clans are dropped.
    /// </summary>
    private Action<IList<ClanShortInfo>>? _onSearchClicked;

    public static ClanSearchModal Open() => OpenModal<ClanSearchModal>();

    public void Build(UiRect root)
    {
        var body = Frame(UI_CLAN_SEARCH_TITLE, tone: Tone.Blue);
        body.Body(UI_CLAN_SEARCH_MESSAGE);
        _clanNameInput = body.Input(UI_CLAN_NAME, 40);
        _searchButton = body.Button(ButtonRole.Confirm, UI_CLAN_SEARCH, icon: "icon_search");
        _searchButton.OnClick.Add(Search);
        _clanNameInput.Submitted.Add(_ => Search());
    }

    public void SetOnSearchSuccess(Action<IList<ClanShortInfo>> callback) => _onSearchClicked = callback;

    public override void OnBackPressed() => OnClosePressed();

    protected override void OnStart()
    {
        base.OnStart();
        Ui.Select(_clanNameInput.Object);
    }

    private void Search()
    {
        // Kept in a local, so the message names what was searched for even if the field changes
        // before the reply.
        var query = _clanNameInput.Text;
        this.Send(
            Calls.FindClan(new FindClanRequest { QueryString = query }),
            show: reply =>
            {
                // Without a match the callback isn't called, so the caller's list stays as it was.
                Close();
                if (reply.Clans.Count == 0)
                    Notify("msg:no_clan_found", "msg:found_no_clan", query);
                else
                    _onSearchClicked?.Invoke(reply.Clans);
            }
        );
    }
}
