namespace LevelData;

/// <summary>From where a title comes and to where it goes.</summary>
public enum TransitionType
{
    Left = 0,
    Right = 1,
    Top = 2,
    Fade = 3,
}
