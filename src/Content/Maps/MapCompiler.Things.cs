/*
 * Turns the letters, teams, shapes, effects and sounds of the source into placed objects, and
 * marks in _blocked the cells where nobody may stand. AddThings walks the grid and hands each
 * letter to the method for its kind. Tiles are registered in their sets along the way, and an
 * object refers to its tile by gid, the set's FirstGid plus the tile's id. Positions arrive in
 * tiles and leave in pixels, while _blocked counts in cells, CellsPerTile to a tile.
 * BlockLowerBanks and BlockRailings correct _blocked once the grid is done.
 */
using System.Text.Json;
using Brightoak.Art;
using Proto.Tiled;

namespace Brightoak.Content.Maps;

public sealed partial class MapCompiler
{
    private void AddThings(ObjectGroup logic)
    {
        // Registers the characters before the grid is read, including those that appear only in
        // waves, so that standing characters and waves share one gid per letter.
        var characters = _source.Characters.ToDictionary(
            static entry => entry.Key,
            entry => AddCharacter(entry.Value.Type, entry.Value.Properties)
        );
        for (var y = 0; y < _source.Height; y++)
        {
            for (var x = 0; x < _source.Width; x++)
            {
                var letter = _source.Things[y][x];
                // A gap stays bare, whereas a cell with nothing on it may still be decorated.
                if (letter == Scenery.Gap)
                    continue;
                if (letter == Scenery.Nothing)
                    Decorate(x, y);
                else if (letter == Scenery.Wall)
                    AddWall(x, y);
                else if (Scenery.Crossings.TryGetValue(letter, out var crossing))
                    AddCrossing(letter, crossing, x, y);
                else if (Scenery.ByLetter.TryGetValue(letter, out var thing))
                    AddThing(thing, x, y);
                else if (characters.TryGetValue(letter, out var gid))
                    AddStandingCharacter(logic, gid, _source.Characters[letter].Name, x, y);
                else
                    throw new FormatException($"{_name}, Things, row {y + 1}: nothing is known of the letter {letter}");
            }
        }
        foreach (var encounter in _source.Shapes.Where(static shape => shape.Waves.Length > 0))
            AddWaves(logic, encounter, characters);
    }

    private uint AddCharacter(string type, Dictionary<string, JsonElement> properties)
    {
        // The id is the tile's index in the set, so tiles may only be appended. The first
        // character gets id 0 and thus the gid FirstGid.
        var id = (uint)_characters.Tiles.Count;
        var set = _properties.Add(properties);
        _characters.Tiles.Add(
            new Tile
            {
                Id = id,
                Type = type,
                Width = TileSize,
                Height = TileSize,
                Properties = set,
            }
        );
        return _characters.FirstGid + id;
    }

    /// <summary>Places a tile without an image; tiles stand on their lower left corner.</summary>
    private Proto.Tiled.Object AddTile(ObjectGroup group, uint gid, Rect area)
    {
        // AreaOf gives the upper edge as Y, but an object with a gid is placed by its lower edge,
        // so the height is added. A tile in row 2 ends up at Y = 3 * TileSize.
        var placed = AreaOf(area);
        placed.Gid = gid;
        placed.Y = placed.Y + (int)placed.Height;
        Add(group, placed);
        return placed;
    }

    private void AddThing(Scenery thing, int x, int y)
    {
        // Seeded with the map's name and the cell, so the picks depend on the place and not on the
        // order in which things are added.
        var hash = StableHash.Of($"{_name} {x} {y}");
        // The foot stays on the cell in the middle, which is blocked.
        var (aside, down, size) = thing.Grows
            ? (
                hash.Pick("aside", CellSize) - CellSize / 2,
                hash.Pick("down", CellSize) - CellSize / 2,
                0.84f + hash.Pick("size", 30) * 0.01f
            )
            : (0, 0, 1);
        // Only the picture and its shadow move and grow. The effect and the blocked cells below
        // keep to the tile itself.
        PutWithShadow(hash.Pick<string>("picture", thing.Sprites), (x + 0.5f) * TileSize + aside, (y + 0.5f) * TileSize + down, size);
        if (thing.Effect != "")
            PutEffect(_scenery, thing.Effect, new Vec2(x + 0.5f, y + 0.5f));
        // Centres the blocked cells in the tile: a thing one cell wide gets (3 - 1) / 2 = 1, the
        // middle cell. With a width of two the division rounds down to 0, so the cells lie to the
        // left.
        var (left, top) = ((CellsPerTile - thing.BlockedWidth) / 2, (CellsPerTile - thing.BlockedHeight) / 2);
        _blocked.Fill(x * CellsPerTile + left, y * CellsPerTile + top, thing.BlockedWidth, thing.BlockedHeight);
    }

    /// <summary>A wall is a third of a tile thick and reaches to the walls beside it.</summary>
    private void AddWall(int x, int y)
    {
        var (up, right, down, left) = (IsWall(x, y - 1), IsWall(x + 1, y), IsWall(x, y + 1), IsWall(x - 1, y));
        // One bit per neighbour picks the picture. A wall with others above and to the left has 1
        // + 8 = 9 and is drawn as wall_9.
        var mask = (up ? 1 : 0) | (right ? 2 : 0) | (down ? 4 : 0) | (left ? 8 : 0);
        Put(_shadows, $"wall_shade_{mask}", (x + 0.5f) * TileSize, (y + 0.5f) * TileSize);
        Put(_scenery, $"wall_{mask}", (x + 0.5f) * TileSize, (y + 0.5f) * TileSize);

        int cellX = x * CellsPerTile,
            cellY = y * CellsPerTile;
        // The middle cell is blocked in any case, and one more towards each neighbouring wall, so
        // that joined walls leave no opening between them while the corners of the tile stay free.
        _blocked[cellX + 1, cellY + 1] = true;
        if (up)
            _blocked[cellX + 1, cellY] = true;
        if (right)
            _blocked[cellX + 2, cellY + 1] = true;
        if (down)
            _blocked[cellX + 1, cellY + 2] = true;
        if (left)
            _blocked[cellX, cellY + 1] = true;
    }

    /// <summary>The image stands where its first letter does.</summary>
    private void AddCrossing(char letter, string spriteName, int x, int y)
    {
        // Any letter with the same one above or to its left belongs to a crossing that has been
        // handled already, since the grid is read from the top left.
        if (LetterAt(x, y - 1) == letter || LetterAt(x - 1, y) == letter)
            return;
        var rows = 1;
        // Ends at the lower edge of the map at the latest, because LetterAt returns Nothing there.
        while (LetterAt(x, y + rows) == letter)
            rows++;
        // The width is checked in the first row only. Two crossings of the same letter side by
        // side look like one that is too wide and are refused.
        if (rows is < 2 or > 5 || LetterAt(x + 1, y) != letter || LetterAt(x + 2, y) == letter)
            throw new FormatException($"{_name}, Things, row {y + 1}: a {spriteName} is two letters wide and two to five long");

        // The pictures are numbered from 1 for the shortest: a crossing of two rows uses the one
        // ending in _1. The foot point goes to the middle of the whole crossing.
        Put(_decoration, $"{spriteName}_{rows - 1}", (x + 1) * TileSize, (y + rows / 2f) * TileSize);
        // Passing false opens the cells again, over the full two tiles of width. BlockRailings
        // later narrows this.
        _blocked.Fill(x * CellsPerTile, y * CellsPerTile, 2 * CellsPerTile, rows * CellsPerTile, false);
    }

    /// <summary>Keeps those who cross from standing half over the water. On land, the ends of a crossing stay open.</summary>
    private void BlockRailings()
    {
        for (var y = 0; y < _source.Height; y++)
        {
            for (var x = 0; x < _source.Width; x++)
            {
                if (!IsCrossing(x, y))
                    continue;
                // Picks the outer column of cells. For a crossing over tiles 4 and 5, the left
                // tile gives column 12 and the right one 5 * 3 + 2 = 17.
                var column = x * CellsPerTile + (IsCrossing(x - 1, y) ? CellsPerTile - 1 : 0);
                // Assigns instead of adding, so a cell on land is opened even if an earlier step
                // had blocked it.
                for (var row = y * CellsPerTile; row < (y + 1) * CellsPerTile; row++)
                    _blocked[column, row] = IsWater(column, row);
            }
        }
    }

    /// <summary>Whoever stood right below a water would cover it, and seem to stand in it.</summary>
    private void BlockLowerBanks()
    {
        for (var y = 0; y < _source.Height * CellsPerTile; y++)
        {
            for (var x = 0; x < _source.Width * CellsPerTile; x++)
            {
                // Looks at the BankCells cells above, fewer at the upper edge. If water ends in
                // row 5, rows 6 and 7 are blocked. Water under a crossing doesn't count, or the
                // way off its lower end would be closed. Since the water is asked and not
                // _blocked, a blocked bank doesn't spread further down.
                for (var above = Math.Max(y - BankCells, 0); above < y; above++)
                    _blocked[x, y] |= IsWater(x, above) && !IsCrossing(x / CellsPerTile, above / CellsPerTile);
            }
        }
    }

    private bool IsCrossing(int x, int y) => Scenery.Crossings.ContainsKey(LetterAt(x, y));

    /// <summary>Walls go on beyond the edge of the map.</summary>
    private bool IsWall(int x, int y) =>
        LetterAt(Math.Clamp(x, 0, _source.Width - 1), Math.Clamp(y, 0, _source.Height - 1)) == Scenery.Wall;

    /// <summary>
    /// Outside of the map there is Nothing, so callers can ask for neighbours without checking the
    /// edges. Rows come first in Things.
    /// </summary>
    private char LetterAt(int x, int y) =>
        x >= 0 && y >= 0 && x < _source.Width && y < _source.Height ? _source.Things[y][x] : Scenery.Nothing;

    private void AddTeams(ObjectGroup logic)
    {
        if (_source.Teams.Length == 0)
            return;
        // These two take the ids after the characters, for which the constructor leaves room in
        // MaxTileId. All teams share them and differ by their properties.
        uint spawn = AddCharacter("spawn", []),
            victory = AddCharacter("victoryarea", []);
        foreach (var team in _source.Teams)
        {
            // The copy leaves the team's own properties unchanged, and the crew given here wins
            // over an authored "crew".
            var crew = _properties.Add(
                new Dictionary<string, JsonElement>(team.Properties) { ["crew"] = JsonSerializer.SerializeToElement(team.Crew) }
            );
            // An area of no size means that the team has none.
            if (team.Spawn.Size != Vec2.Zero)
                AddTile(logic, spawn, team.Spawn).Properties = crew;
            if (team.Victory.Size != Vec2.Zero)
                AddTile(logic, victory, team.Victory).Properties = crew;
        }
    }

    private void AddShape(ObjectGroup logic, MapSource.Shape shape)
    {
        var placed = AreaOf(shape.Area);
        placed.Type = shape.Type;
        placed.Name = shape.Name;
        // The rule travels as raw JSON in the object's text; a shape without one keeps its text
        // unset.
        if (shape.SegmentRule.ValueKind == JsonValueKind.Object)
            placed.Text = shape.SegmentRule.GetRawText();
        placed.Properties = _properties.Add(WithLastZoom(shape.Properties));
        if (shape.Line.Length > 0)
            placed.Polyline = new Points();
        foreach (var point in shape.Line)
        {
            // Points are scaled to pixels from the map's origin and not shifted by the corner of
            // the shape's area.
            placed.Polyline.X.Add(point.x * TileSize);
            placed.Polyline.Y.Add(point.y * TileSize);
        }
        Add(logic, placed);
    }

    private void AddEffects()
    {
        // Both layers are made even if the source has no effects. The effects that belong to
        // scenery go to the scenery layer instead, through AddThing.
        ObjectGroup onGround = AddObjects("ground effects", ("layer", OnGround)),
            inAir = AddObjects("air effects", ("layer", InAir));
        foreach (var effect in _source.Effects)
        {
            var placed = PutEffect(LevelEffects.IsOnGround(effect.Type) ? onGround : inAir, effect.Type, effect.Place);
            placed.Properties = _properties.Add(effect.Properties);
        }
    }

    /// <summary>Effects have no image, only a place.</summary>
    private Proto.Tiled.Object PutEffect(ObjectGroup group, string type, Vec2 tile)
    {
        if (!LevelEffects.Names.Contains(type))
            throw new FormatException($"{_name}: there is no effect {type}");
        // Each type gets one tile, made at its first use. As unknown names are refused above, the
        // ids stay within the range reserved for the set.
        var known = _effects.Tiles.FirstOrDefault(known => known.Type == type);
        if (known is null)
        {
            known = new Tile
            {
                Id = (uint)_effects.Tiles.Count,
                Type = type,
                Width = TileSize,
                Height = TileSize,
            };
            known.Objects.Add(
                new Proto.Tiled.Object
                {
                    Type = "pivot",
                    X = TileSize / 2,
                    Y = TileSize,
                }
            );
            _effects.Tiles.Add(known);
        }
        // The pivot is in the middle of the tile's lower edge, so the object starts half a tile to
        // the left. An effect at (4.5, 2.5) gets X = 4 * TileSize and Y = 2.5 * TileSize.
        var placed = AreaOf(new Rect(tile.x - 0.5f, tile.y, 1, 1));
        placed.Gid = _effects.FirstGid + known.Id;
        placed.Y = (int)(tile.y * TileSize);
        Add(group, placed);
        return placed;
    }

    /// <summary>Each sound has a layer, since tags belong to layers.</summary>
    private void AddAmbience()
    {
        foreach (var sound in _source.Ambience)
        {
            if (!Enum.TryParse<GlobalAudioHandler.Environment>(sound.Environment, out _))
                throw new FormatException($"{_name}: there is no environment {sound.Environment}");
            var layer = sound.Tags == "" ? AddObjects("ambience") : AddObjects("ambience", ("tags", sound.Tags));
            // Every entry gets its own tile, even if two share an environment, in line with the
            // ids reserved by the count of Ambience.
            var tile = new Tile
            {
                Id = (uint)_sounds.Tiles.Count,
                Type = sound.Environment,
                Width = TileSize,
                Height = TileSize,
            };
            _sounds.Tiles.Add(tile);
            // Without a row of its own, a sound lies in the last row of the map, in the first
            // column.
            AddTile(layer, _sounds.FirstGid + tile.Id, new Rect(0, sound.Row ?? _source.Height - 1, 1, 1));
        }
    }

    /// <summary>
    /// Rounds to whole pixels. Y is the upper edge, which AddTile moves down for objects with a
    /// gid.
    /// </summary>
    private static Proto.Tiled.Object AreaOf(Rect tiles) =>
        new()
        {
            X = (int)MathF.Round(tiles.x * TileSize),
            Y = (int)MathF.Round(tiles.y * TileSize),
            Width = (uint)MathF.Round(tiles.width * TileSize),
            Height = (uint)MathF.Round(tiles.height * TileSize),
        };
}
