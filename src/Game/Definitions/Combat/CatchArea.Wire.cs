/*
 * Writes a catch area to a binary stream and reads it back. The number of the shape goes first,
 * and it alone tells the reader which sizes follow, since only those the shape uses are written.
 * Serialize and Deserialize therefore have to list the same fields in the same order for each
 * shape. A change to one without the other would misread this area and whatever follows it in the
 * stream.
 */
using Network;

public partial struct CatchArea
{
    /// <summary>Paths go without their points: only their scale and width travel.</summary>
    public readonly void Serialize(TypedBinaryWriter w)
    {
        w.WriteInt((int)AreaShape);
        switch (AreaShape)
        {
            // These have no sizes, so the number of the shape is the whole record.
            case Shape.None or Shape.AimTarget:
                break;
            case Shape.Circle:
                w.WriteFloat(CircleRadius);
                break;
            case Shape.Line:
                w.WriteFloat(LineLength);
                w.WriteFloat(LineWidth);
                break;
            case Shape.Cone:
                w.WriteFloat(ConeAngle);
                w.WriteFloat(ConeLength);
                w.WriteFloat(ConeMinWidth);
                break;
            case Shape.Path or Shape.MultiplePaths:
                w.WriteFloat(PathScale);
                w.WriteFloat(PathWidth);
                break;
            // The number is already written at this point and no sizes follow it, which matches
            // the reader's default case.
            default:
                Log.Combat.Warning($"Unknown CatchArea shape {(int)AreaShape}");
                break;
        }
    }

    public static CatchArea Deserialize(TypedBinaryReader r)
    {
        var shape = (Shape)r.ReadInt();
        switch (shape)
        {
            case Shape.None or Shape.AimTarget:
                return new CatchArea { AreaShape = shape };
            case Shape.Circle:
                return new CatchArea { AreaShape = shape, CircleRadius = r.ReadFloat() };
            case Shape.Line:
                // Initializers run in the order they are written, so the order of these lines is
                // the order of reading. Swapping them would swap length and width.
                return new CatchArea
                {
                    AreaShape = shape,
                    LineLength = r.ReadFloat(),
                    LineWidth = r.ReadFloat(),
                };
            case Shape.Cone:
                return new CatchArea
                {
                    AreaShape = shape,
                    ConeAngle = r.ReadFloat(),
                    ConeLength = r.ReadFloat(),
                    ConeMinWidth = r.ReadFloat(),
                };
            // SourcePath and SourcePathList stay null after reading, so the receiver has to get
            // the points of the path in some other way.
            case Shape.Path or Shape.MultiplePaths:
                return new CatchArea
                {
                    AreaShape = shape,
                    PathScale = r.ReadFloat(),
                    PathWidth = r.ReadFloat(),
                };
            default:
                Log.Combat.Warning($"Unknown CatchArea shape {(int)shape}");
                return None;
        }
    }
}
