/// <summary>Addresses that follow from ids.</summary>
public static partial class Globals
{
    public static string GetCharacterSpritesAddress(Proto.CharacterTypeId typeId, string atlasName, bool lowRes) =>
        $"{(lowRes ? "Low" : "High")}/{atlasName}/{typeId}_sprites.asset";
}
