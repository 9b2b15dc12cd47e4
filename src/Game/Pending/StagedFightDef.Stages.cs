// TODO: the definition of a staged fight.
public sealed partial class StagedFightDef
{
    public sealed partial class StageDef
    {
        public string Tag = "";
    }

    public sealed partial class ControlledCharacterDef;
}
