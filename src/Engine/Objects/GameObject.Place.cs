namespace Crownmere.Engine;

/// <summary>Place, turn and size of an object. World values are worked out when asked for and kept until something above moves.</summary>
public sealed partial class GameObject
{
    Vector3 m_localPosition;
    Vector3 m_localScale = Vector3.One;
    Quaternion m_localRotation = Quaternion.Identity;
    Matrix4x4 m_matrix = Matrix4x4.Identity;
    bool m_matrixValid;

    /// <summary>The widget or panel on this object that has to know when it moves.</summary>
    internal Box? OwnBox { get; private set; }

    public Vector3 LocalPosition
    {
        get => m_localPosition;
        set { if (Change(ref m_localPosition, value)) Moved(); }
    }

    /// <summary>Any four numbers may be set; they are normalised.</summary>
    public Quaternion LocalRotation
    {
        get => m_localRotation;
        set
        {
            var length = value.Length();
            var turned = length > 1e-6f ? Quaternion.Multiply(value, 1 / length) : Quaternion.Identity;
            if (m_localRotation == turned) return;
            m_localRotation = turned;
            Moved();
        }
    }

    public Vector3 LocalScale
    {
        get => m_localScale;
        set { if (Change(ref m_localScale, value)) Moved(); }
    }

    /// <summary>Degrees about x, y and z.</summary>
    public Vector3 LocalAngles
    {
        get => Maths.Angles(m_localRotation);
        set => LocalRotation = Maths.Rotation(value);
    }

    public Vector3 Position
    {
        get => Matrix.Translation;
        set => LocalPosition = Parent is null ? value : Parent.ToLocal(value);
    }

    public Quaternion Rotation
    {
        get => Parent is null ? m_localRotation : Quaternion.Normalize(Parent.Rotation * m_localRotation);
        set => LocalRotation = Parent is null ? value : Quaternion.Inverse(Parent.Rotation) * value;
    }

    public Vector3 WorldScale => Parent is null ? m_localScale : Parent.WorldScale * m_localScale;

    public Vector3 Forward => Vector3.Transform(Vector3.UnitZ, Rotation);

    /// <summary>From this object's space to the world.</summary>
    public Matrix4x4 Matrix
    {
        get
        {
            if (m_matrixValid) return m_matrix;
            var matrix = Matrix4x4.CreateScale(m_localScale);
            if (!m_localRotation.IsIdentity) matrix *= Matrix4x4.CreateFromQuaternion(m_localRotation);
            matrix.Translation = m_localPosition;
            m_matrix = Parent is null ? matrix : matrix * Parent.Matrix;
            m_matrixValid = true;
            return m_matrix;
        }
    }

    public Vector3 ToWorld(Vector3 local) => Vector3.Transform(local, Matrix);

    /// <summary>A world point in this object's space; an object of size 0 answers its own origin.</summary>
    public Vector3 ToLocal(Vector3 world) =>
        Matrix4x4.Invert(Matrix, out var back) ? Vector3.Transform(world, back) : Vector3.Zero;

    public void ResetPlace() => (LocalPosition, LocalRotation, LocalScale) = (Vector3.Zero, Quaternion.Identity, Vector3.One);

    /// <summary>Everything below a node whose matrix is out of date is out of date too, so the walk ends there.</summary>
    void Moved()
    {
        if (!m_matrixValid) return;
        m_matrixValid = false;
        OwnBox?.OnMoved();
        foreach (var child in m_children) child.Moved();
    }
}
