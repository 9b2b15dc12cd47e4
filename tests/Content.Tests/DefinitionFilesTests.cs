using System.Text.Json;
using Brightoak.Art;
using Brightoak.Content;
using Brightoak.Content.Configuration;
using Brightoak.Content.Maps;
using Proto;

public class DefinitionFilesTests : GameTest
{
    [Fact]
    public void All_definitions_load_and_lead_to_each_other()
    {
        var characters = DefinitionFiles.ReadCharacters();
        var spells = DefinitionFiles.ReadSpells();
        var passives = DefinitionFiles.ReadPassives();

        Assert.Empty(new DefinitionReferences(characters, spells, passives).FindBroken());
        Assert.Contains(characters, asset => asset.typeId == CharacterTypeId.Otho && asset.UsedVfxPaths.Contains("CharacterEffects/Slash"));
        Assert.Contains(spells, asset => asset.Def.Id == SpellTypeId.Fireball && asset.spellCircleColor != Color.White);
    }

    [Fact]
    public void The_quick_reader_reads_every_file_as_the_serializer_does()
    {
        var options = new JsonDocumentOptions { CommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true };
        var assembly = typeof(DefinitionFiles).Assembly;
        foreach (var name in assembly.GetManifestResourceNames())
        {
            using var reader = new StreamReader(assembly.GetManifestResourceStream(name)!);
            var text = reader.ReadToEnd();
            string Def() => JsonDocument.Parse(text, options).RootElement.GetProperty("Def").GetRawText();
            if (name.StartsWith("Characters/"))
                Compare<CharacterDef>(name, Def());
            else if (name.StartsWith("Spells/"))
                Compare<SpellDef>(name, Def());
            else if (name.StartsWith("Levels/") && JsonDocument.Parse(text, options).RootElement.TryGetProperty("Rules", out var rules))
                Compare<LevelConfigDef>(name, rules.GetRawText());
            else if (name == "passives.json")
                Compare<PassivesDef>(name, text);
            else if (name == "World/gamemodes.json")
                Compare<AllGameModesDef>(name, text);
            else if (name == "World/gear.json")
                Compare<GearItemsDef>(name, text);
        }
        Compare<MiniCutDef[]>("the victory", Json.Write<MiniCutDef[]>([LevelMiniCuts.Victory()]));

        static void Compare<T>(string name, string text)
        {
            Assert.True(Json.TryReadQuickly<T>(text, false, out var quick), $"{name} is left to the serializer, which slows each start");
            Assert.Equal(Json.Write(Json.ReadWithSerializer<T>(text, name)), Json.Write(quick));
        }
    }

    // Bosses are left out, because their staged fights choose their attacks. What a passive fires is neither charged nor aimed.
    [Fact]
    public void Every_enemy_can_charge_and_aim_its_special_ability()
    {
        var enemies = DefinitionFiles
            .ReadCharacters()
            .Where(asset => asset.Def.SpecialAbility is not null && !asset.typeId.ToString().Contains("Boss"))
            .Where(asset => asset.Def.CustomPassiveBonuses.All(passive => passive.Effect != PassiveDef.EffectType.FreeSpecial))
            .ExceptBy(Roster.Heroes.Select(row => row.Id), asset => asset.typeId);

        Assert.All(
            enemies.Select(asset => asset.Def),
            def =>
                Assert.True(
                    def.SpecialAbility!.TimeToFillUpCharge > 0 && def.TargetableSpecialAbilityType != CharacterDef.TargetableType.None,
                    def.Name
                )
        );
    }

    // Aimed at something that it spares, a power does nothing.
    [Fact]
    public void Every_hero_can_hit_what_its_power_is_aimed_at()
    {
        foreach (var hero in DefinitionFiles.ReadCharacters().IntersectBy(Roster.Heroes.Select(row => row.Id), asset => asset.typeId))
        {
            var (aim, hit) = (hero.Def.SpecialAbility!.AimFilters ?? new(), hero.Def.SpecialAbility!.TargetFilters ?? new());
            Assert.True(
                (hit.AffectsSelf || !aim.CanAimAtSelf)
                    && (hit.AffectsCharacters || !aim.CanAimAtCharacters)
                    && (hit.AffectsBuildings || !aim.CanAimAtBuildings)
                    && (hit.AffectsElevated || !aim.CanAimAtElevated),
                hero.Def.Name
            );
        }
    }

    // Together they are the field on which battles are tried out: no kind may be missing.
    [Fact]
    public void The_characters_and_spells_use_every_kind_of_ability_and_magic()
    {
        var abilities = DefinitionFiles
            .ReadCharacters()
            .SelectMany(asset => DefinitionWalk.Everything("", asset.Def))
            .Select(entry => entry.Value);
        var magics = DefinitionFiles.ReadSpells().SelectMany(asset => asset.Def.GetAllSpecializations());

        Assert.Equal(15, abilities.OfType<AbilityKindDef>().Select(kind => kind.GetType()).Distinct().Count());
        Assert.Equal(9, magics.Select(magic => magic.GetType()).Distinct().Count());
    }

    // A beam's end delay is its whole life, so one that ends while it still grows reaches nobody.
    [Fact]
    public void Every_beam_lives_to_reach_its_full_length()
    {
        foreach (var character in DefinitionFiles.ReadCharacters())
        {
            foreach (var beam in DefinitionWalk.Everything("", character.Def).Select(entry => entry.Value).OfType<BeamAbilityDef>())
                Assert.True(beam.EndDelay > beam.SizeUpTime + beam.SizeDownTime, character.typeId.ToString());
        }
    }

    // An act ends with its pose: a blow that comes later would never land. A pose without images freezes the character.
    [Fact]
    public void Every_pose_is_drawn_and_lasts_until_the_blow()
    {
        foreach (var character in DefinitionFiles.ReadCharacters())
        {
            character.Def.TransferAnimDefsNotThreadsafe();
            var frames = Characters.Describe(character.typeId.ToString()).Poses.ToDictionary(pose => pose.Id, pose => pose.FrameCount);
            Assert.Superset(character.Def.AnimationTable!.Keys.Select(id => id.ToString()).ToHashSet(), frames.Keys.ToHashSet());
            foreach (var ability in DefinitionWalk.Everything("", character.Def).Select(entry => entry.Value).OfType<AbilityDef>())
            {
                var length = frames[ability.Pose] / character.Def.AnimationTable[ability.Pose].Fps;
                Assert.True(ability.PowerTime < length, $"{character.typeId}: {ability.Id} strikes at {ability.PowerTime} of {length} s");
            }
        }
    }
}
