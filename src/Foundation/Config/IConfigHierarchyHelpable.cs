/// <summary>A definition that can show its fields to the configuration hierarchy.</summary>
public interface IConfigHierarchyHelpable
{
    void AutoAnalyze(
        ConfigHierarchyHelper helper,
        ConfigSourceSubsection parentSubsection,
        string name,
        bool deep,
        bool quiet,
        object? externality
    );
}
