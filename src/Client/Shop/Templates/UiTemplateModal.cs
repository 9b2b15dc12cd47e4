/// <summary>A modal that hosts a <see cref="UiTemplateController"/>.</summary>
public class UiTemplateModal : Modal
{
    public override void OnBackPressed() => Close();
}
