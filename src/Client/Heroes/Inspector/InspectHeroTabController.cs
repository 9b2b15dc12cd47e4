/// <summary>
/// Fixes the generic tab controller to the inspector's tabs, giving a concrete type to add as a
/// component.
/// </summary>
public class InspectHeroTabController : PanelTabController<InspectHeroV2Modal.InspectHeroTab>;
