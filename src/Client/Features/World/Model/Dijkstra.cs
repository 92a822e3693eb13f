namespace Crownmere;

/// <summary>Finds the shortest way over islands and bridges, which are numbered from 0.</summary>
public static class Dijkstra
{
    const int Far = 999;

    /// <summary>1 between linked places, <see cref="Far"/> between all others.</summary>
    static int[,] graph = new int[0, 0];

    /// <summary>For each start that was asked for, the step before each place; -1 where no way leads.</summary>
    static int[]?[] pathList = [];

    static int _len => pathList.Length;

    /// <summary>Begins with so many places and no links.</summary>
    public static void InitMap(int len)
    {
        graph = new int[len, len];
        for (var i = 0; i < graph.Length; i++)
            graph[i / len, i % len] = Far;
        pathList = new int[]?[len];
    }

    /// <summary>Lets the next question see what has changed.</summary>
    public static void ResetMap() => Array.Clear(pathList);

    public static void SetLink(int a, int b, bool bol)
    {
        if (a < 0 || b < 0 || a >= _len || b >= _len)
            GlobalManager.LogError($"a:{a},b:{b},bol:{bol}");
        else
            graph[a, b] = graph[b, a] = bol ? 1 : Far;
    }

    /// <summary>The way with both its ends; none when there is no way.</summary>
    public static List<int>? FindPath(int start, int end)
    {
        if (start < 0 || end < 0 || start >= _len || end >= _len)
            return null;
        var before = pathList[start] ??= PathFrom(start);
        List<int> route = [end];
        while (route[^1] != start)
        {
            if (before[route[^1]] < 0)
                return null;
            route.Add(before[route[^1]]);
        }
        route.Reverse();
        return route;
    }

    static int[] PathFrom(int start)
    {
        var before = new int[_len];
        var distance = new int[_len];
        var open = Enumerable.Range(0, _len).ToList();
        Array.Fill(before, -1);
        Array.Fill(distance, Far);
        (before[start], distance[start]) = (start, 0);
        while (open.Count > 0)
        {
            var current = open.MinBy(place => distance[place]);
            open.Remove(current);
            foreach (var next in open)
            {
                var length = distance[current] + graph[current, next];
                if (length < distance[next])
                    (distance[next], before[next]) = (length, current);
            }
        }
        return before;
    }
}
