/// <summary>Loads one bank when a developer's control asks for it.</summary>
public sealed class EditorBankLoader : Component
{
    /// <summary>The bank's name.</summary>
    public string data { get; set; } = "";

    public void LoadEditorBank()
    {
        foreach (var bank in Audio.Banks)
        {
            if (bank.Name == data)
                Audio.Load(bank);
        }
    }
}
