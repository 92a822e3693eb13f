namespace Crownmere;

/// <summary>Numbers from a first to a last one; none when the last is smaller.</summary>
readonly record struct IndexRange(int First, int Last)
{
    public bool Contains(int number) => number >= First && number <= Last;
}

/// <summary>A table of equal cells: where it begins, and how far it is from one cell to the next.</summary>
readonly record struct UniformTable(int Columns, int Rows, Vector2 Start, Vector2 Cell, Vector2 Step)
{
    /// <summary>The upper left corner of a cell.</summary>
    public Vector2 CornerOf(int index) => Start + new Vector2(index % Columns * Step.X, index / Columns * -Step.Y);

    /// <summary>The columns and rows that touch a rectangle.</summary>
    public (IndexRange Columns, IndexRange Rows) Within(Vector3 low, Vector3 high) =>
        (Touched(low.X - Start.X, high.X - Start.X, Cell.X, Step.X, Columns),
            Touched(Start.Y - high.Y, Start.Y - low.Y, Cell.Y, Step.Y, Rows));

    static IndexRange Touched(float from, float to, float cell, float step, int count) =>
        new(Math.Max(0, (int)MathF.Ceiling((from - cell) / step)), Math.Min(count - 1, (int)MathF.Floor(to / step)));
}
