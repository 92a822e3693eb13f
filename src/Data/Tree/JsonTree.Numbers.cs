namespace Crownmere;

/// <remarks>Arithmetic on members: sums of buffs, prices and counts. Results are stored as 32-bit fractions.</remarks>
public sealed partial class JsonTree
{
    /// <summary>Adds to a number and returns the sum; what is stored stays above zero if wished.</summary>
    public float AddFloat(string path, float val, bool keepPositiveInt = false)
    {
        CheckFrozen();
        var sum = GetFloat(path) + val;
        SetFloat(path, keepPositiveInt ? Math.Max(0, sum) : sum);
        return sum;
    }

    public int AddInt(string path, int val)
    {
        CheckFrozen();
        var sum = unchecked(GetInt(path) + val);
        SetInt(path, sum);
        return sum;
    }

    /// <summary>Adds to a large count and returns the sum.</summary>
    public long AddInt64(string path, long val)
    {
        CheckFrozen();
        var sum = GetInt64(path) + val;
        SetInt64(path, sum);
        return sum;
    }

    /// <summary>Adds every number of another tree.</summary>
    public void AddNumberic(JsonTree jt, bool keepPositiveInt = false) // sic
    {
        CheckFrozen();
        foreach (var (key, value) in jt)
        {
            if (ObjectEx.IsNumber(value))
                AddFloat(key, jt.GetFloat(key), keepPositiveInt);
        }
    }

    /// <summary>So many times the same goods.</summary>
    public JsonTree Times(long factor)
    {
        var all = new JsonTree();
        foreach (var item in Keys)
            all[item] = GetInt64(item) * factor;
        return all;
    }

    /// <summary>Multiplies by every number of another tree.</summary>
    public void mulNumberic(JsonTree jt) // sic
    {
        CheckFrozen();
        foreach (var (key, value) in jt)
        {
            if (ObjectEx.IsNumber(value))
                SetFloat(key, GetFloat(key) * jt.GetFloat(key));
        }
    }

    /// <summary>Raises numbers by the shares in another tree: 0.1 raises by a tenth.</summary>
    public void AddByPercent(JsonTree pers, bool keepPositiveInt = false)
    {
        CheckFrozen();
        foreach (var (key, value) in pers)
        {
            if (ObjectEx.IsNumber(value))
                AddFloat(key, pers.GetFloat(key) * GetFloat(key), keepPositiveInt);
        }
    }

    /// <summary>Raises every number by one share.</summary>
    public void AddByPercent(float val, bool keepPositiveInt = false)
    {
        foreach (var key in NumberKeys())
            AddFloat(key, GetFloat(key) * val, keepPositiveInt);
    }

    public void EachMulNumber(float val)
    {
        foreach (var key in NumberKeys())
            SetFloat(key, GetFloat(key) * val);
    }

    public void EachAddNumber(float val)
    {
        foreach (var key in NumberKeys())
            AddFloat(key, val);
    }

    List<string> NumberKeys()
    {
        CheckFrozen();
        return GetKeys().FindAll(key => ObjectEx.IsNumber(this[key]));
    }
}
