/*
 * Converts integer vectors to float ones, and builds new vectors with one component replaced,
 * leaving the argument unchanged.
 */
namespace Morrowen.Utils.Runtime.Extensions;

public static class Vector2Extensions
{
    public static Vec2 AsVector2(this Vec2i v) => new(v.x, v.y);

    public static Vec2i AsVector2Int(this Vec2i v) => v;

    public static Vec2 WithX(this Vec2 v, float x) => new(x, v.y);

    public static Vec2 WithY(this Vec2 v, float y) => new(v.x, y);
}
