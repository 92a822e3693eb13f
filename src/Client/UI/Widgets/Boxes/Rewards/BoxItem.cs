namespace Crownmere;

/// <summary>A reward on the way along a bar.</summary>
public struct BoxItem
{
    public string id;

    /// <summary>From which score on the box opens.</summary>
    public int score;

    /// <summary>Item ids with their counts.</summary>
    public JsonTree reward;

    /// <summary>Where the box stands, as a part of the bar.</summary>
    public float limit;
}
