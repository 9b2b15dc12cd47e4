// What a character's sounds depend on.
public abstract partial class CharacterGo
{
    protected UiOwnerTypes _uiOwnerType;
    protected CharacterVariationsDef? _curVariation;

    public UiOwnerTypes UiOwnerType => _uiOwnerType;

    /// <summary>The form that the character has taken on; none for its own.</summary>
    public CharacterVariationsDef? GetCurVariation() => _curVariation;
}
