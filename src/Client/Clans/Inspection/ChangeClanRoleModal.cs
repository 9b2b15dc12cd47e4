/*
 * Shows the current role beside the new one, with a toggle button for each role on offer. Setup
 * fills the modal and locks the OK button; a tap on a role goes through SetNewRole, which unlocks
 * it. OK leads to Accept, after a question if leadership is being handed over, and Accept passes
 * the role to the callback and closes.
 */
using Brightoak.UI;
using Proto;
using static ClanScreens;
using static LocalizationEntries;

/// <summary>Lets the player pick a member's new role. The caller sends the change.</summary>
public class ChangeClanRoleModal : Modal, ITemplate
{
    private UiRect _rolesButtonRoot = null!;
    private ScalingButton _acceptButton = null!;
    private LocalizedRichText _currentRoleText = null!;
    private LocalizedRichText _newRoleText = null!;
    /// <summary>
    /// Null until the first pick; kept so that the next pick can switch it off.
    /// </summary>
    private ScalingButton? _currentCheckedButton;
    private ClanMemberRole _newSelectedRole;
    private ClanMemberRole _roleOfLocalPlayer;
    private Action<ClanMemberRole>? _selectedRoleCallback;

    public static ChangeClanRoleModal Open() => OpenModal<ChangeClanRoleModal>();

    public void Build(UiRect root)
    {
        var body = Frame(UI_CLAN_SELECT_ROLE, tone: Tone.Blue);
        var change = body.PanelRow(PanelStyle.Inset);
        _currentRoleText = Side(UI_CLAN_CURRENT_ROLE);
        change.Image("icon_right", 48).Tinted(Theme.Violet);
        _newRoleText = Side(UI_CLAN_NEW_ROLE);
        _rolesButtonRoot = body.Column(10);
        _acceptButton = body.Button(ButtonRole.Primary, UI_OK, OnAcceptPressed);

        // Adds to the row in the order of the calls, so the arrow image created between the two
        // stands between the roles.
        LocalizedRichText Side(LocalizationGlobals.LocalizedKey caption)
        {
            var side = change.Column(0).Grow();
            side.Caption(caption);
            return side.Heading();
        }
    }

    public void Setup(
        ClanMemberRole currentRole,
        IEnumerable<ClanMemberRole> rolesToDisplay,
        ClanMemberRole roleOfLocalPlayer,
        Action<ClanMemberRole> callback
    )
    {
        _roleOfLocalPlayer = roleOfLocalPlayer;
        _selectedRoleCallback = callback;
        // NotMember means that nothing is picked yet. The disabled button keeps it from reaching
        // the callback.
        _newSelectedRole = ClanMemberRole.NotMember;
        _acceptButton.Interactable = false;
        _currentRoleText.ShowRole(currentRole);
        _newRoleText.SetNonLocalizedText("-");
        foreach (var role in rolesToDisplay)
            Objects.Build(role.ToString(), _rolesButtonRoot, choice => BuildChoice(choice.Rect, role));
    }

    /// <summary>
    /// Sets the role and its text only; the toggles are switched by the button handler in
    /// BuildChoice.
    /// </summary>
    public void SetNewRole(ClanMemberRole newRole)
    {
        _newSelectedRole = newRole;
        _newRoleText.ShowRole(newRole);
        _acceptButton.Interactable = true;
    }

    public void OnAcceptPressed()
    {
        // Only a leader who picks Leader is asked first, because this gives the player's own
        // position away. Any other choice is accepted at once.
        if (_newSelectedRole == ClanMemberRole.Leader && _roleOfLocalPlayer == ClanMemberRole.Leader)
            Ask("ui:clan_transfer_leader_title", "ui:clan_transfer_leader_message", Accept).RequireClick();
        else
            Accept();
    }

    /// <summary>
    /// Leaves without calling the callback, so the role stays as it is.
    /// </summary>
    public override void OnBackPressed() => OnClosePressed();

    private void BuildChoice(UiRect root, ClanMemberRole role)
    {
        var name = AppTexts.General(LocalizationGlobals.GetClanRoleLocalizedKey(role));
        var button = root.AsColumn().ToggleButton(name, name, offTone: Tone.Blue).Sized(400, 76);
        button.OnClick.Add(() =>
        {
            // Off first, then on: tapping the chosen role again leaves it switched on, so a pick
            // can be changed but not undone.
            _currentCheckedButton?.SetToggle(false);
            _currentCheckedButton = button;
            button.SetToggle(true);
            SetNewRole(role);
        });
    }

    private void Accept()
    {
        _selectedRoleCallback?.Invoke(_newSelectedRole);
        Close();
    }
}
