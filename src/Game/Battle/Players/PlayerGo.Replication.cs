/*
 * Carries the player's state from the server to clients, in full at spawn and in part with each
 * update. Each Unpack method reads in exactly the order in which its Pack method writes, partly
 * through the hand, squad and other helpers, so a field added, removed or moved on one side needs
 * the same change on the other. A mismatch would make the later reads take the wrong data.
 */
using Network;
using Proto;

public sealed partial class PlayerGo
{
    public override void PackSpawn(TypedBinaryWriter w)
    {
        LevelTutorial.State.Pack(w, true);
        // An id is written even without a camera operator, because the reader always expects one.
        w.WriteSyncedObjectId(CameraOperator?.SyncedObjectId ?? SyncedObjectId.Invalid);
        w.WriteString(DisplayName);
        w.WriteString(_displayLocName);
        w.WriteInt(DisplayLevel);
        w.WriteUInt((uint)DisplayPlayerIcon);
        w.WriteUInt((uint)DisplayPlayerIconFrame);
        w.WriteString(DisplayClanName);
        w.WriteString(DisplayClanBanner);
        w.WriteBool(HideClan);
        w.WriteUInt((uint)Team);
        Controls.PackSpawn(w);
        w.WriteBool(IsBot);
        w.WriteString(BotPlay.BotTemplateId);
        w.WriteBool(HeroesAlwaysRun);
        Hand.PackSpawn(w);
        Squad.PackSpawn(w);

        Hand.PackInitialSpells(w);

        // The flag tells the reader whether three more values follow. This block comes last, so
        // returning early leaves out nothing else.
        w.WriteBool(FogOfWarConfiguration is not null);
        if (FogOfWarConfiguration is not { } fog)
            return;
        w.WriteBool(fog.Enabled);
        w.WriteFloat(fog.AspectRatioWidth);
        w.WriteFloat(fog.AspectRatioHeight);
    }

    public override void UnpackSpawn(TypedBinaryReader r)
    {
        LevelTutorial.UnpackTutorial(r);
        CameraOperator = FindSyncedObjectWithId<CameraOperatorGo>(r.ReadSyncedObjectId());
        SetPlayerName(r.ReadString());
        SetLocalizedPlayerName(r.ReadString());
        DisplayLevel = r.ReadInt();
        DisplayPlayerIcon = (PlayerIconId)r.ReadUInt();
        DisplayPlayerIconFrame = (PlayerIconFrameId)r.ReadUInt();
        DisplayClanName = r.ReadString();
        DisplayClanBanner = r.ReadString();
        HideClan = r.ReadBool();
        Team = (CombatMaths.TeamId)r.ReadUInt();
        Controls.UnpackSpawn(r);
        IsBot = r.ReadBool();
        BotPlay.BotTemplateId = r.ReadString();
        HeroesAlwaysRun = r.ReadBool();
        Hand.UnpackSpawn(r);
        Squad.UnpackSpawn(r);

        Hand.UnpackInitialSpells(r);
        // Object initialisers run from top to bottom, so these lines are also the read order.
        // Swapping the two ratios here would swap their values.
        FogOfWarConfiguration = r.ReadBool()
            ? new()
            {
                Enabled = r.ReadBool(),
                AspectRatioWidth = r.ReadFloat(),
                AspectRatioHeight = r.ReadFloat(),
            }
            : null;

        // Done after the last read, when the spawn data is complete.
        SetUpMainPathfinderIsland();
        if (BotPlay.BotTemplateId.Length > 0)
            Log.Bot.Warning($"Using Bot template ID '{BotPlay.BotTemplateId}'");
    }

    /// <summary>
    /// Names, icons, clan, team and fog are written only by PackSpawn, so changing one of them
    /// later does not reach clients through this method.
    /// </summary>
    public override void PackUpdate(TypedBinaryWriter w)
    {
        LevelTutorial.State.Pack(w, false);
        Hand.PackUpdate(w);
        Squad.PackUpdate(w);
        Recall.PackUpdate(w);
        DragReports.PackUpdate(w);
    }

    public override void UnpackUpdate(TypedBinaryReader r)
    {
        LevelTutorial.UnpackTutorial(r);
        Hand.UnpackUpdate(r);
        Squad.UnpackUpdate(r);
        Recall.UnpackUpdate(r);
        DragReports.UnpackUpdate(r);
    }
}
