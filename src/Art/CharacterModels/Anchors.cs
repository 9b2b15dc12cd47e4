using System.Numerics;

namespace Brightoak.Art;

/// <summary>Where effects can be fixed to a character, in the model's space; the feet are always at its origin.</summary>
internal readonly record struct Anchors(Vector3 Chest, Vector3 Hand, Vector3 Head, Vector3 WeaponTip);
