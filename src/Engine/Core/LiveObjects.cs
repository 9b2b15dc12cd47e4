/*
 * Searches the object graph by reflection and estimates the size of single objects. Find starts
 * from the root transforms and the loaded catalogue data, then works through a stack: Meet filters
 * what goes onto it, and the loop follows the fields or items of what comes off. SizeOf is
 * separate and counts one object without following its references, apart from the plain data in
 * its arrays. Both read fields through FieldsOf.
 */
using System.Collections;
using System.Reflection;
using System.Runtime.CompilerServices;

namespace Brightoak.Engine;

/// <summary>Walks every reference from the scenes and the catalogue to find what is in memory. A slow debugging tool.</summary>
public static class LiveObjects
{
    /// <summary>
    /// Reflection on a derived type omits the private fields of its bases, so FieldsOf visits each
    /// level itself; DeclaredOnly keeps inherited fields from appearing twice.
    /// </summary>
    private const BindingFlags OwnFields = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    private const int ObjectHeader = 16,
        Reference = 8;

    /// <summary>All scene objects, components and assets that are still reachable.</summary>
    public static List<object> Find()
    {
        var found = new List<object>();
        // Compares by identity, so that distinct objects whose Equals says they match are both
        // visited.
        var seen = new HashSet<object>(ReferenceEqualityComparer.Instance);
        var open = new Stack<object>();
        foreach (var scene in Scenes.WithKept)
            Meet(scene.RootTransforms);
        Meet(Catalogue.LoadedData);
        while (open.TryPop(out var next))
        {
            if (next is SceneObject or Component or Asset)
                found.Add(next);
            // Arrays and System collections are walked by their items, not by their internal
            // fields.
            if (next is Array || next is IEnumerable && next.GetType().Namespace?.StartsWith("System") == true)
            {
                foreach (var item in (IEnumerable)next)
                    Meet(item);
                continue;
            }
            foreach (var field in FieldsOf(next.GetType()))
            {
                // Primitives lead nowhere, and skipping them here avoids boxing each value.
                if (!field.FieldType.IsPrimitive)
                    Meet(field.GetValue(next));
            }
        }
        return found;

        void Meet(object? x)
        {
            if (x is null or string or Delegate or MemberInfo or System.Reflection.Pointer)
                return;
            if (x.GetType() is { IsPrimitive: true } or { IsEnum: true })
                return;
            if (x is Array && !LeadsOn(x.GetType().GetElementType()!))
                return;
            // Don't follow objects of other libraries.
            var isOurs = x is IEnumerable || x.GetType().Namespace?.StartsWith("System") != true;
            // A struct arrives in a new box each time, so identity can't recognise it. It needn't
            // be remembered: a cycle has to pass through a class instance, which is pushed only
            // once.
            if (isOurs && (x.GetType().IsValueType || seen.Add(x)))
                open.Push(x);
        }
    }

    /// <summary>Bytes that the object itself takes, with the plain data in its arrays. A texture counts as its pixels, a mesh as what is drawn.</summary>
    public static long SizeOf(object x)
    {
        // The cast comes first so that the product is computed in 64 bits. A 1024 x 1024 texture
        // counts as 4,194,304 bytes.
        if (x is Texture texture)
            return (long)texture.Width * texture.Height * 4;
        if (x is Mesh mesh)
            return (long)mesh.VertexCount * Unsafe.SizeOf<Vertex>() + (long)mesh.IndexCount * sizeof(int);
        long size = ObjectHeader;
        foreach (var field in FieldsOf(x.GetType()))
        {
            size += SizeOf(field.FieldType);
            // An int[100] field adds 8 for the reference, 16 for the array's header and 400 for
            // its items: 424. An array of references adds only the 8.
            if (field.GetValue(x) is Array array && array.GetType().GetElementType() is { IsValueType: true } item)
                size += ObjectHeader + (long)array.Length * SizeOf(item);
        }
        return size;
    }

    private static long SizeOf(Type type)
    {
        if (!type.IsValueType)
            return Reference;
        if (type.IsEnum)
            type = Enum.GetUnderlyingType(type);
        // The remaining primitives, such as long and double, take 8. Structs are summed without
        // padding, so a bool and an int give 5.
        return type == typeof(bool) || type == typeof(byte) || type == typeof(sbyte) ? 1
            : type == typeof(char) || type == typeof(short) || type == typeof(ushort) ? 2
            : type == typeof(int) || type == typeof(uint) || type == typeof(float) ? 4
            : type.IsPrimitive ? 8
            : FieldsOf(type).Sum(static field => SizeOf(field.FieldType));
    }

    /// <summary>False for plain data, of which there may be millions.</summary>
    private static bool LeadsOn(Type type) =>
        !type.IsValueType || !type.IsPrimitive && !type.IsEnum && FieldsOf(type).Any(static field => LeadsOn(field.FieldType));

    private static IEnumerable<FieldInfo> FieldsOf(Type type)
    {
        for (var at = type; at is not null && at != typeof(object); at = at.BaseType)
        {
            foreach (var field in at.GetFields(OwnFields))
            {
                if (!field.FieldType.IsPointer && !field.FieldType.IsByRefLike)
                    yield return field;
            }
        }
    }
}
