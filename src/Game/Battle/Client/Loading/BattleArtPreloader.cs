using CharacterAssets;
using Effects;
using Proto;

/// <summary>
/// Loads the sprites and effects of everything that can turn up in a battle: enemies further up the map, summons, and the spells that
/// abilities and passives cast. Art that was first asked for in the fight would come too late to be seen.
/// </summary>
internal sealed class BattleArtPreloader(EffectPool effects)
{
    private readonly HashSet<object> _visited = [];
    private readonly List<Task> _cards = [];
    private int _pendingSprites;

    public bool IsDone => _pendingSprites == 0 && _cards.TrueForAll(static card => card.IsCompleted);

    private static NewCharacterAssets Catalogue => NewCharacterAssets.Instance!;

    public void Start(ILevelScene scene)
    {
        foreach (var character in scene.Registry.AllCharacters)
        {
            // Its renderer has asked for the sprites of its own skin.
            AddCharacter(character.TypeId, needsSprites: false);
            if (character.OwningPlayer is not null && Catalogue.GetCharacterAsset(character.TypeId, false) is { } hero)
                AddCards(hero.NonRarityPortrait, hero.SpecialAbilityCard);
            foreach (var passive in character.Blackboard.Passives ?? [])
                Follow(World.GetPassiveDef(passive.Id));
        }
        foreach (var entity in scene.LevelGo!.Map.entities)
            AddCharacter(NewCharacterAssets.CharacterTypeIdConverter(entity.type ?? ""));
        foreach (var spell in scene.Registry.AllPlayers.SelectMany(static player => player.GetInitialSpells()))
        {
            AddSpell(spell);
            AddCards(Catalogue.GetSpellAsset(spell)?.NonRarityPortrait);
        }
        Follow(scene.GameMode.LevelConfig);
        // Nothing waits for them, but a portrait's badge would be empty until its icon is there.
        foreach (var icon in Globals.SideEffectIcons)
            Init.Instance.LoadSprite(icon, null);
    }

    private void AddCharacter(CharacterTypeId id, bool needsSprites = true)
    {
        if (Catalogue.GetCharacterAsset(id, false) is not { } asset || !_visited.Add(asset))
            return;
        if (needsSprites)
        {
            _pendingSprites++;
            Catalogue.GetCharacterSpritesByAddress(id, asset.atlasName, _ => _pendingSprites--);
        }
        Follow(asset.Def);
    }

    /// <summary>A card that nobody has drawn yet would be drawn within the frame that shows it first.</summary>
    private void AddCards(params ReadOnlySpan<Sprite?> cards)
    {
        if (!EngineHost.Device.IsVisible)
            return;
        foreach (var card in cards)
        {
            if (card is not null)
                _cards.Add(Task.Run(card.Texture.ReadPixels));
        }
    }

    private void AddSpell(SpellTypeId id) => Follow(Catalogue.GetSpellAsset(id)?.Def);

    private void Follow(object? definition)
    {
        if (definition is null || !_visited.Add(definition))
            return;
        foreach (var (_, value) in DefinitionWalk.Everything("", definition))
        {
            switch (value)
            {
                case VfxRefDef { IsSet: true } effect:
                    effects.AddPredictedUsage(effect.ToString(), 1);
                    break;
                case PowerDef power:
                    AddSpell(power.SpellId);
                    break;
                case PathMagicDef path:
                    Array.ForEach(path.AttachedMagicIds ?? [], AddSpell);
                    break;
                case SummonDef summon:
                    AddCharacter(summon.CharacterId);
                    break;
                case EvolveDef evolve:
                    AddCharacter(evolve.CharacterId);
                    break;
                case SummonMagicDef summon:
                    AddCharacter(NewCharacterAssets.CharacterTypeIdConverter(summon.CharacterId ?? ""));
                    break;
            }
        }
    }
}
