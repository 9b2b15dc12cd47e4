/*
 * Plays dialogues in a panel over the menu. SetDialogues supplies the list and
 * SetDialogueCheckPending asks for a search, which OnUpdate starts once no scene load, tutorial or
 * other dialogue is in the way. Show opens a dialogue at its first step, each press moves one step
 * on, and the press after the last step sends the dismissal and hides the panel. _shownDialogue
 * decides whether a dialogue counts as open, so it changes together with the panel's visibility,
 * in Show and Hide. A scene load or a tutorial closes the dialogue without telling the server.
 */
using Brightoak.UI;
using Proto;
using Proto.Api.Session;
using Alignment = Proto.Dialogue.Types.DialogueStep.Types.SpeakerAlignment;
using DialogueStep = Proto.Dialogue.Types.DialogueStep;

/// <summary>Shows the first unseen dialogue whose trigger holds, line by line, and tells the server when it has been read.</summary>
public sealed class DialogueRunner : Component, ITemplate
{
    private const float SpeakerAnchorPosY = -65;
    private const float BoxWidth = 0.9f;
    private const float BoxPadding = 110;

    private TutorialUI.MessageBox _messageBox = null!;
    private AsyncImageLoader _speakerImage = null!;
    private SceneObject _childrenSceneObject = null!;
    private IList<Dialogue>? _dialogues;
    private Dialogue? _shownDialogue;
    /// <summary>
    /// Index into the steps of _shownDialogue, and meaningful only while that is set.
    /// </summary>
    private int _stepIndex;
    /// <summary>
    /// Stays set until a search really runs, so a request made during a tutorial or a scene load is
    /// delayed and not lost.
    /// </summary>
    private bool _dialogueTriggerPending;

    public static DialogueRunner? Instance { get; private set; }

    public bool IsShowingDialogue => _shownDialogue is not null;

    public void Build(UiRect root)
    {
        root.MakeCanvas(Layers.Find("UI Modal")).SortingOrder = 790;
        // Only this child is hidden. The runner sits on the root, which stays active so that
        // OnUpdate can go on looking for the next dialogue.
        var panel = root.Box("Panel").Hidden();
        _childrenSceneObject = panel.Object;
        panel.Wash(Theme.Ink.WithAlpha(0.55f));
        panel.Tappable(OnNextStepButtonPressed, "Next").Stretch();

        // The speaker stands on the upper edge of the box.
        var edge = panel.Box("Edge").Sized(0, 0).At(Anchor.Bottom, 0, 440);
        _speakerImage = edge.AsyncImage(360, 480);
        // The speaker's pivot is at its bottom and the box's at its top, so both meet at the edge
        // however tall the text makes the box.
        _speakerImage.Object.Rect.Pivot = new Vec2(0.5f, 0);
        _messageBox = edge.Widget<TutorialUI.MessageBox>();
        _messageBox.Object.Rect.Pivot = new Vec2(0.5f, 1);
        _messageBox.Text.FontSize(38);
        _messageBox.Object.Rect.Image("icon_right", 44).Tinted(Theme.Violet).At(Anchor.BottomRight, -22, 20).Pulsing();
    }

    public void SetDialogues(IList<Dialogue> dialogues) => _dialogues = dialogues;

    public void SetDialogueCheckPending() => _dialogueTriggerPending = true;

    /// <summary>
    /// Skips the seen check, the trigger and the waiting that a normal search goes through.
    /// </summary>
    public void DevShowDialogue(Dialogue dialogue) => Show(dialogue);

    public void OnNextStepButtonPressed()
    {
        if (_shownDialogue is not { } dialogue)
            return;

        // With three steps the index runs through 0, 1 and 2; the third press makes it 3, which
        // ends the dialogue.
        if (++_stepIndex < dialogue.Steps.Count)
        {
            ShowStep(dialogue.Steps[_stepIndex]);
            return;
        }

        var player = Init.Instance.Player;
        this.Send(
            player.SessionClient.DismissDialogue(new DialogueDismissRequest { DialogueId = dialogue.Id }),
            reply =>
            {
                if (reply.Inventory is not null)
                    player.UpdateInventoryByServer(reply.Inventory, "Dialogue dismissed");
            }
        );
        // Closes without waiting for the reply. CheckForDialogue covers the time until then by not
        // searching while calls are queued.
        Hide();
    }

    protected override void OnWake()
    {
        Instance = this;
        Get<UiCanvas>()!.Camera = Init.Instance.UIModalCamera;
    }

    /// <summary>
    /// The first two branches close an open dialogue when a scene load or a tutorial begins. The
    /// third also waits for a pending tutorial check, because a tutorial that started right
    /// afterwards would close the new dialogue again.
    /// </summary>
    protected override void OnUpdate()
    {
        var isLoading = Init.Instance.IsLoadingScene();
        var inTutorial = TutorialRunner.Instance.TutorialInProgress();
        if (IsShowingDialogue && isLoading)
        {
            Log.MainMenu.Warning("Dialog was in progress and scene is changing, hiding dialogue!");
            Hide();
        }
        else if (IsShowingDialogue && inTutorial)
        {
            Log.MainMenu.Error("Dialog was in progress and tutorial was shown, hiding dialogue!");
            Hide();
        }
        else if (_dialogueTriggerPending && !IsShowingDialogue && !isLoading && !inTutorial && !TutorialRunner.TutorialCheckPending)
            CheckForDialogue();
    }

    protected override void OnDestroyed()
    {
        // The test keeps a runner that is destroyed late from clearing the registration of its
        // successor.
        if (Instance == this)
            Instance = null;
    }

    private void CheckForDialogue()
    {
        // A dismissal that is still on its way has not marked its dialogue as seen yet.
        var player = Init.Instance.Player;
        if (_dialogues is null || player.SessionClient.GetQueueSize() > 0 || Init.Instance.GameActions.IsRunning)
            return;

        // Cleared only after the early return above, so a search that is held up is tried again in
        // the next frame. A search that finds nothing still uses up the request.
        _dialogueTriggerPending = false;
        foreach (var dialogue in _dialogues)
        {
            // Show comes last because it opens the panel. For a dialogue without steps it returns
            // false, and the loop goes on to the next one.
            if (!player.Inventory.HasSeenDialogue(dialogue.Id) && TutorialHelper.IsTriggerTrue(dialogue.TriggerCondition) && Show(dialogue))
                return;
        }
    }

    private bool Show(Dialogue dialogue)
    {
        if (dialogue.Steps.Count == 0)
        {
            Log.MainMenu.Error($"Dialogue {dialogue.Id} has no steps");
            return false;
        }

        _shownDialogue = dialogue;
        _stepIndex = 0;
        _childrenSceneObject.SetActive(true);
        ShowStep(dialogue.Steps[0]);
        return true;
    }

    /// <summary>A step without a speaker keeps the previous one.</summary>
    private void ShowStep(DialogueStep step)
    {
        // Measured anew for each step, so a changed screen width takes effect with the next line.
        _messageBox.SetSize(BoxWidth * Screen.Width, -1, BoxPadding);
        _messageBox.SetDialogueText(step.Text, 0);
        if (step.HasHeroSpeaker)
            _speakerImage.LoadSpriteByAddress(Globals.GetLargeHeroPortrait(step.HeroSpeaker));
        else if (step.HasCustomSpeaker)
            _speakerImage.LoadSpriteByAddress(Globals.GetSpeakerPortrait(step.CustomSpeaker));

        var placement = step.SpeakerPlacement ?? new();
        var rect = _speakerImage.Object.Rect;
        // A pivot of 1 puts the image's right edge on the anchor, so the speaker stands to the
        // left of it; 0 does the reverse. Any other alignment keeps the previous side, for which a
        // mirrored pivot has to be turned back first: a flipped left speaker has pivot 0 and scale
        // -1, which gives 1 again.
        var unflippedPivot = placement.Alignment switch
        {
            Alignment.Left => 1,
            Alignment.Center => 0.5f,
            Alignment.Right => 0,
            _ => rect.LocalScale.x < 0 ? 1 - rect.Pivot.x : rect.Pivot.x,
        };

        // Mirroring the pivot too keeps a flipped speaker on the same side.
        rect.Pivot = new Vec2(placement.FlippedHorizontally ? 1 - unflippedPivot : unflippedPivot, 0);
        rect.LocalScale = new Vec3(placement.FlippedHorizontally ? -1 : 1, 1, 1);
        rect.AnchoredPosition = new Vec2(placement.OffsetX, placement.OffsetY + SpeakerAnchorPosY);
    }

    private void Hide()
    {
        _shownDialogue = null;
        _childrenSceneObject.SetActive(false);
    }
}
