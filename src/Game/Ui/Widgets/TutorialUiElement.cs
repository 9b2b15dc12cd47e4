using Proto;

/// <summary>Marks a HUD or menu object as something that tutorials can point at.</summary>
public class TutorialUiElement : Component
{
    public UIElementId Id { get; set; }

    /// <summary>Whether the object takes input also while a tutorial blocks everything else.</summary>
    public bool AlwaysAllow { get; set; }
}
