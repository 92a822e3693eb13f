using System.Runtime.InteropServices;

namespace Crownmere;

/// <summary>What servers are told about the machine that the game runs on.</summary>
public static class Device
{
    public const string Package = "crownmere";

    const string IdKey = "device_id";

    /// <summary>
    /// The key that lies beside the saves. It counts more than that of the settings, which may be new or another machine's.
    /// </summary>
    public static string? Kept
    {
        get;
        set
        {
            field = value;
            if (value is not null && !PlayerPrefs.HasKey(IdKey))
                PlayerPrefs.SetString(IdKey, value);
        }
    }

    /// <summary>Belongs to this installation. A guest has no other key to his city, so treat it like a password.</summary>
    public static string Id
    {
        get
        {
            if (Kept is not null)
                return Kept;
            if (!PlayerPrefs.HasKey(IdKey))
                PlayerPrefs.SetString(IdKey, Guid.NewGuid().ToString("N"));
            return PlayerPrefs.GetString(IdKey);
        }
    }

    /// <summary>The memory that the game may use.</summary>
    public static int Megabytes => (int)Math.Min(GC.GetGCMemoryInfo().TotalAvailableMemoryBytes >> 20, int.MaxValue);

    /// <summary>The kind of machine. Its own name often tells who its owner is, which is nobody's business.</summary>
    public static string Model => RuntimeInformation.OSDescription;
}
