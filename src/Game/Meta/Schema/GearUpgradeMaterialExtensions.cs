using Proto;

public static class GearUpgradeMaterialExtensions
{
    extension(GearUpgradeMaterial material)
    {
        /// <summary>No amount falls below 0.</summary>
        public void Subtract(GearUpgradeMaterial other)
        {
            var (common, rare, epic) = (material.Common - other.Common, material.Rare - other.Rare, material.Epic - other.Epic);
            if (common < 0 || rare < 0 || epic < 0)
                Log.MainMenu.Error("Subtracting GearUpgradeMaterial resulted in negative values!");

            material.Common = Math.Max(0, common);
            material.Rare = Math.Max(0, rare);
            material.Epic = Math.Max(0, epic);
        }
    }
}
