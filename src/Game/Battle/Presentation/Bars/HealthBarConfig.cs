using static CharacterGo;

/// <summary>How everything over a character looks. It depends on who owns the character and on whose side it stands.</summary>
public sealed class HealthBarConfig
{
    public int level;
    public CharacterDef.HealthBarKind size;
    public HealthProgressBarConfig healthBar = new();
    public HealthProgressBarConfig specialBar = new();
    public HealthProgressBarConfig armorBar = new();

    /// <summary>Others show their health only when some of it is lost.</summary>
    public bool healthProgressStartsEnabled;

    public bool enableCrown;
    public bool enableReadyGlow;
    public bool enableLevelBox;
    public int levelBoxSpriteIdx;
    public bool enableSideEffectIndicator;

    /// <summary>Tells the local player's heroes from a partner's. Null for everybody else.</summary>
    public Color? teamColor;

    public float offsetY;
    public float positionScale;

    /// <param name="isPlayback">Whoever only watches sees the level of every hero.</param>
    public static HealthBarConfig Create(
        int level,
        UiOwnerTypes uiOwnerType,
        UiOwnerAttitude uiOwnerAttitude,
        UiSpecialGfx uiSpecialGfx,
        CharacterDef.HealthBarKind size,
        float offsetY,
        float positionScale,
        bool showSpecialProgressBar,
        bool isPlayback
    )
    {
        bool isFriendly = uiOwnerAttitude == UiOwnerAttitude.Friendly,
            isHero = uiOwnerType == UiOwnerTypes.Hero;
        var sprite = GetProgressBarSpriteIdx(uiSpecialGfx, uiOwnerAttitude);
        return new HealthBarConfig
        {
            level = level,
            size = size,
            healthBar = new HealthProgressBarConfig
            {
                enabled = true,
                enableFlash = true,
                spriteIdx = sprite,
                enableDividers = isFriendly || isHero,
            },
            specialBar = new HealthProgressBarConfig { enabled = showSpecialProgressBar },
            armorBar = new HealthProgressBarConfig { enabled = isHero, enableFlash = true },
            enableReadyGlow = isFriendly && isHero,
            enableSideEffectIndicator = isFriendly && isHero,
            enableLevelBox = !isFriendly || !isHero || isPlayback,
            levelBoxSpriteIdx = sprite,
            healthProgressStartsEnabled = isFriendly && isHero || showSpecialProgressBar,
            enableCrown = uiOwnerType == UiOwnerTypes.Boss,
            offsetY = offsetY,
            positionScale = positionScale,
        };
    }

    public static int GetProgressBarSpriteIdx(UiSpecialGfx uiSpecialGfx, UiOwnerAttitude uiOwnerAttitude) =>
        uiSpecialGfx switch
        {
            UiSpecialGfx.Armored => 2,
            UiSpecialGfx.None when uiOwnerAttitude == UiOwnerAttitude.Hostile => 1,
            _ => 0,
        };
}
