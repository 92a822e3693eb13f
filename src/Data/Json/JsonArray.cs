namespace Crownmere;

/// <summary>A list of mixed values, as read from JSON text.</summary>
public sealed class JsonArray : List<object?>
{
    public JsonArray()
    {
    }

    public JsonArray(int capacity) : base(capacity)
    {
    }

    public override string ToString() => Tovrin.SerializeObject(this) ?? "";
}
