namespace Brightoak.Engine;

/// <summary>Keeps all visible entries sorted, lets each camera build its draw list and submits it to the device.</summary>
internal static class DrawSystem
{
    private static readonly Painter s_painter = new();
    private static Entry[] s_entries = new Entry[256];
    private static int s_count;
    private static Camera? s_drawing;

    /// <summary>Counts rendered frames. Data gathered for one may be stale in the next, even within one engine step.</summary>
    public static int DrawnFrames { get; private set; }

    /// <summary>
    /// An entry with its sort key, two numbers that rise from back to front, and with what decides which cameras see it: every camera goes
    /// through all entries.
    /// </summary>
    private struct Entry : IComparable<Entry>
    {
        public ulong High,
            Low;
        public float Z;
        public uint Layers;
        public DrawEntry Item;

        public readonly int CompareTo(Entry other) => High != other.High ? High.CompareTo(other.High) : Low.CompareTo(other.Low);
    }

    /// <summary>Adds an entry to the drawing order. It is removed automatically once it is hidden.</summary>
    public static void Add(DrawEntry item)
    {
        if (item.IsListed)
            return;
        item.IsListed = true;
        if (s_count == s_entries.Length)
            Array.Resize(ref s_entries, s_count * 2);
        s_entries[s_count++].Item = item;
    }

    public static void Draw(IRenderDevice device)
    {
        Refresh(device.IsVisible);
        device.BeginFrame();
        Camera.SortAll();
        for (var i = 0; i < Camera.All.Count; i++)
        {
            try
            {
                Render(Camera.All[i], device, false);
            }
            catch (Exception exception)
            {
                EngineLog.Write(exception);
            }
        }
        DebugLines.Clear();
    }

    public static void Render(Camera camera, IRenderDevice device, bool refresh = true)
    {
        if (s_drawing is not null)
            throw new InvalidOperationException($"{camera.Object.Name} cannot draw while {s_drawing.Object.Name} does");
        if (refresh)
            Refresh(device.IsVisible);
        s_drawing = camera;
        try
        {
            if (device.IsVisible)
            {
                s_painter.Begin(camera, device);
                PaintAll(camera);
            }
            camera.RaiseAfterRender();
            if (device.IsVisible)
                device.Draw(s_painter.List);
        }
        finally
        {
            s_drawing = null;
        }
    }

    /// <summary>A painter whose view lies around another point than the camera's, and whose list nobody draws.</summary>
    public static Painter BeginUnseen(Camera camera, Vec2 centre)
    {
        s_painter.Begin(camera, EngineHost.Device, centre);
        return s_painter;
    }

    public static void DrawNow(Camera camera, Mesh mesh, in Matrix4 toWorld, Material? material)
    {
        if (s_drawing != camera)
            throw new InvalidOperationException("meshes can be drawn at once only while their camera tells that it has drawn");
        if (!EngineHost.Device.IsVisible)
            return;
        s_painter.Place(toWorld);
        s_painter.Use(material);
        for (var part = 0; part < mesh.PartCount; part++)
            s_painter.Mesh(mesh, part);
    }

    /// <summary>In place of <see cref="Draw"/>. The list would otherwise keep everything that was ever shown alive.</summary>
    public static void Skip()
    {
        Refresh(sort: false);
        DebugLines.Clear();
    }

    public static void Reset()
    {
        for (var i = 0; i < s_count; i++)
            s_entries[i].Item.IsListed = false;
        Array.Clear(s_entries);
        s_count = 0;
        Camera.Reset();
        PageEviction.Reset();
        DebugLines.Clear();
    }

    /// <summary>Drops what is no longer shown, and sorts. The order hardly changes from frame to frame.</summary>
    private static void Refresh(bool sort)
    {
        DrawnFrames++;
        var count = 0;
        for (var i = 0; i < s_count; i++)
        {
            var item = s_entries[i].Item;
            if (!item.IsRunning)
            {
                item.IsListed = false;
                continue;
            }
            ref var entry = ref s_entries[count++];
            entry.Item = item;
            if (!sort)
                continue;
            entry.High = (ulong)item.LayerIndex << 32 | (uint)item.Order ^ 0x80000000;
            entry.Z = item.Transform.ToWorld.m23;
            entry.Low = (ulong)FromFarToNear(entry.Z) << 32 | (uint)item.Number;
            entry.Layers = item.Layers;
        }
        Array.Clear(s_entries, count, s_count - count);
        s_count = count;
        if (sort)
            Sort(s_entries.AsSpan(0, count));
    }

    /// <summary>An insertion sort. New entries come last and often belong far in front, so places are searched and gaps made in bulk.</summary>
    private static void Sort(Span<Entry> entries)
    {
        var moves = entries.Length * 64L;
        for (var i = 1; i < entries.Length; i++)
        {
            if (entries[i].CompareTo(entries[i - 1]) >= 0)
                continue;
            var entry = entries[i];
            var place = ~entries[..i].BinarySearch(entry); // numbers are unique, so no entry equals another
            entries[place..i].CopyTo(entries[(place + 1)..]);
            entries[place] = entry;
            if ((moves -= i - place) > 0)
                continue;
            entries.Sort();
            return;
        }
    }

    /// <summary>Converts a depth's bits to a sort key that rises as the depth falls.</summary>
    private static uint FromFarToNear(float z)
    {
        var bits = BitConverter.SingleToUInt32Bits(z + 0f); // no negative zero
        return ~(bits >> 31 != 0 ? ~bits : bits | 0x80000000);
    }

    private static void PaintAll(Camera camera)
    {
        float near = camera.Transform.Position.z + camera.Near,
            far = camera.Transform.Position.z + camera.Far;
        for (var i = 0; i < s_count; i++)
        {
            ref var entry = ref s_entries[i];
            if ((entry.Layers & camera.LayerMask) == 0 || entry.Z < near || entry.Z > far)
                continue;
            var item = entry.Item;
            try
            {
                item.PaintEntry(s_painter);
            }
            catch (Exception exception)
            {
                EngineLog.Write(exception, item);
                s_painter.ResetClip();
            }
        }
        if (camera == Camera.Main)
            DebugLines.Paint(s_painter);
    }
}
