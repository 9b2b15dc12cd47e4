/// <summary>Names a layout of the bottom bar. Levels may set it, but only one layout exists.</summary>
public sealed class DevLayoutDef
{
    public string? BottomLayoutName;
}
