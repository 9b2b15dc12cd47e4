/*
 * Builds a map out of rows and objects of a template, which itself stays unchanged. The
 * constructor clones the template and empties the clone's object layers, CopyLayer then adds one
 * layer of one picked segment at a time, and Finish puts the result in order and returns it. Tiles
 * gather in plain arrays and reach the map only in Finish, so it has to come after the last
 * CopyLayer. Object ids and the byte count run on across all layers and picks.
 */
using Morrowen.Utils.Runtime.Extensions;
using PropertyType = Proto.Tiled.Properties.Types.Type;

namespace LevelData.Tiled;

public static partial class BuildMapFromSegments
{
    /// <summary>The map that grows from the template.</summary>
    private sealed class Assembly
    {
        private const string RowOfSegment = "{seg}";

        private readonly Proto.Tiled.Map _template;
        private readonly Proto.Tiled.Map _map;
        private readonly LoadBudget _budget;
        private readonly uint[]?[] _templateTiles;
        private readonly uint[]?[] _tiles;
        /// <summary>
        /// Filled by Place and read by SortObjects, which needs the template's id to find an
        /// object's rank there.
        /// </summary>
        private readonly Dictionary<uint, uint> _newObjectIdToOldIdMap = [];
        private uint _nextObjectId = 1;
        private long _bytes;

        public Assembly(Proto.Tiled.Map template, int height, LoadBudget budget)
        {
            _budget = budget;
            _template = template;
            _map = template.Clone();
            _map.Height = (uint)height;
            ClearSegmented();
            // Both arrays run parallel to the layers, with null where a layer has no tiles.
            _templateTiles = [.. template.Layers.Select(static layer => layer.TileLayer?.Tiles.ToArray())];
            _tiles = [.. template.Layers.Select(layer => layer.TileLayer is null ? null : new uint[template.Width * height])];
            foreach (var layer in _map.Layers)
                layer.ObjectGroup?.Objects.Clear();
        }

        public void CopyLayer(int layer, SegmentPick pick)
        {
            if (_tiles[layer] is { } tiles)
            {
                var width = (int)_map.Width;
                // Whole rows are copied: with a width of 10, a segment of 3 rows from row 4 that
                // goes to row 20 moves 30 tiles from index 40 to index 200.
                Array.Copy(_templateTiles[layer]!, pick.Segment.Start * width, tiles, pick.DstStart * width, pick.Segment.Height * width);
            }
            foreach (var obj in pick.Segment.objectsPerLayerIndex[layer] ?? [])
                _map.Layers[layer].ObjectGroup.Objects.Add(Place(obj, pick));
        }

        public Proto.Tiled.Map Finish(Action<string> logWarning)
        {
            for (var i = 0; i < _tiles.Length; i++)
            {
                var layer = _map.Layers[i];
                if (layer.ObjectGroup is not null)
                    SortObjects(i, logWarning);
                if (_tiles[i] is not { } tiles)
                    continue;
                // Until here the clone still holds the template's tiles, so they have to go first.
                layer.TileLayer.Tiles.Clear();
                layer.TileLayer.Tiles.AddRange(tiles);
            }
            return _map;
        }

        private void ClearSegmented()
        {
            // Index 0 stands for having no properties, here as in Place.
            if (_map.Properties == 0 || !_map.TryGetPropertyNameIndex("segmented", out var name))
                return;
            // The set belongs to the clone's own pool, so the template keeps its value.
            var set = _map.PropertyPool[(int)_map.Properties];
            var at = set.GetPropertyIndex((uint)name);
            if (at >= 0)
                set.Values[at] = 0;
        }

        private Proto.Tiled.Object Place(Proto.Tiled.Object obj, SegmentPick pick)
        {
            _budget.SpendOnProperties(_template, obj.Properties);
            var copy = obj.Clone();
            _newObjectIdToOldIdMap[_nextObjectId] = obj.Id;
            copy.Id = _nextObjectId++;
            // Moves the object by as many rows as its segment: from row 4 to row 20 with tiles 16
            // high adds 256. The shift is negative if the segment lands on an earlier row than in
            // the template.
            copy.Y += (pick.DstStart - pick.Segment.Start) * (int)_template.TileHeight;
            if (copy.Properties != 0)
                copy.Properties = NameRow(copy.Properties, pick.DstStart);
            // Counted for each copy, because a small segment that is repeated often can still grow
            // past the limits.
            _bytes += copy.CalculateSize();
            if (_nextObjectId > MapDocument.MaxObjects || _bytes > MapDocument.MaxBytes)
                throw new InvalidDataException("The segments hold too much to be repeated so often");
            return copy;
        }

        /// <summary>Texts can mention the row where their segment begins. They get a set of their own then.</summary>
        private uint NameRow(uint properties, int row)
        {
            Proto.Tiled.Properties? own = null;
            // The template's indexes hold in the clone's pools too, since these only ever grow at
            // the end.
            var set = _map.PropertyPool[(int)properties];
            for (var i = 0; i < set.Values.Count; i++)
            {
                if (set.Types_[i] != PropertyType.String)
                    continue;
                var text = _map.PropertyValuePool[(int)set.Values[i]];
                if (!text.Contains(RowOfSegment))
                    continue;
                // Other objects, and later repeats of this one, may use the same set and need its
                // marker intact. Only a copy is changed, made at the first text that has the
                // marker.
                own ??= set.Clone();
                // The count before the addition is the index of the new text. With row 20,
                // "door{seg}" becomes "door20".
                own.Values[i] = _map.PropertyValuePool.Count;
                _map.PropertyValuePool.Add(text.Replace(RowOfSegment, $"{row}"));
                _bytes += text.Length;
            }
            if (own is null)
                return properties;
            _map.PropertyPool.Add(own);
            return (uint)_map.PropertyPool.Count - 1;
        }

        /// <summary>In the order of the template, unless the layer wants to keep the order in which its objects were placed.</summary>
        private void SortObjects(int layer, Action<string> logWarning)
        {
            var mode = _map.GetInt(_map.Layers[layer].Properties, "sortmode", 0);
            if (mode is not (0 or 1))
                logWarning($"layer {_map.Layers[layer].Name} has invalid SortMode ({mode})");
            // An invalid mode is treated like 1: the objects stay as placed.
            if (mode != 0)
                return;

            var places = new Dictionary<uint, int>();
            // An id that occurs twice keeps its first rank.
            foreach (var obj in _template.Layers[layer].ObjectGroup.Objects)
                places.TryAdd(obj.Id, places.Count);
            var objects = _map.Layers[layer].ObjectGroup.Objects;
            // Repeats of one template object share a rank and are put in order by Y. The array is
            // complete before the list that it is read from is cleared.
            Proto.Tiled.Object[] sorted = [.. objects.OrderBy(obj => places[_newObjectIdToOldIdMap[obj.Id]]).ThenBy(static obj => obj.Y)];
            objects.Clear();
            objects.AddRange(sorted);
        }
    }
}
