using Network;
using FogOfWar = Proto.Vantor.AppConfiguration.Types.Game.Types.FogOfWar;

public static class FogOfWarExtensions
{
    extension(FogOfWar fog)
    {
        /// <summary>True if the safe area is narrower than the desired aspect ratio. Callers test <c>Enabled</c> themselves.</summary>
        public bool ShouldEnable() => Screen.SafeArea.width / Screen.SafeArea.height < fog.CalcDesiredAspectRatio();

        /// <summary>Returns the share of the screen above a box of the desired ratio that stands on the safe area's lower edge.</summary>
        public float CalcScreenHeightFractionCoveredByFow()
        {
            var safeArea = Screen.SafeArea;
            var boxHeight = safeArea.width / fog.CalcDesiredAspectRatio();
            return (Screen.Height - safeArea.y - boxHeight) / Screen.Height;
        }

        public void Serialize(TypedBinaryWriter w)
        {
            w.WriteBool(fog.Enabled);
            w.WriteFloat(fog.AspectRatioWidth);
            w.WriteFloat(fog.AspectRatioHeight);
        }

        public static FogOfWar Deserialize(TypedBinaryReader r) =>
            new()
            {
                Enabled = r.ReadBool(),
                AspectRatioWidth = r.ReadFloat(),
                AspectRatioHeight = r.ReadFloat(),
            };
    }
}
