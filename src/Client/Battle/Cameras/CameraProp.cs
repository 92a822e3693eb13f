namespace Crownmere;

/// <summary>A number of the camera and its bounds.</summary>
public struct CVal
{
    public float val, minVal, maxVal;

    public static implicit operator float(CVal number) => number.val;

    /// <summary>Reads the number and its bounds; a missing bound is the number itself.</summary>
    public void Init(string name, JsonTree ps)
    {
        val = ps.GetFloat(name);
        (minVal, maxVal) = (ps.GetFloat("min_" + name, val), ps.GetFloat("max_" + name, val));
    }

    public void ClampValue() => val = MathF.Max(minVal, MathF.Min(val, maxVal));
}

/// <summary>From where the camera looks at its point: turned and tilted in degrees, and how far away.</summary>
public struct CameraProp
{
    /// <summary>0 stands right of side A, 90 behind it.</summary>
    public CVal yaw;

    /// <summary>0 looks straight down, 90 along the ground.</summary>
    public CVal see;

    public CVal distance;

    public void Init(JsonTree p)
    {
        yaw.Init("yaw", p);
        see.Init("see", p);
        distance.Init("distance", p);
    }
}
