/*
 * Builds transformations and projections, multiplies and inverts them. Elements lie column after
 * column and points are columns, so the right factor of a product acts first. `Perspective` is a
 * symmetric `Frustum`, whose results need `MultiplyPointProjective`, as that divides by w.
 */
#include "engine/math/Matrix4.h"

namespace engine
{

Matrix4 Matrix4::TRS(const Vector3& position, const Quaternion& rotation, const Vector3& scale)
{
    const Vector3 right = rotation * Vector3::Right * scale.x;
    const Vector3 up = rotation * Vector3::Up * scale.y;
    const Vector3 forward = rotation * Vector3::Forward * scale.z;
    // Each line here is a column of the matrix, not a row: the three scaled axes, then the
    // position.
    return {{right.x, right.y, right.z, 0,       //
             up.x, up.y, up.z, 0,                //
             forward.x, forward.y, forward.z, 0, //
             position.x, position.y, position.z, 1}};
}

Matrix4 Matrix4::Orthographic(float left, float right, float bottom, float top, float near, float far)
{
    Matrix4 result;
    result(0, 0) = 2 / (right - left);
    result(1, 1) = 2 / (top - bottom);
    // Near 1 and far 3 give -1 here and -2 as the offset, so z = -1 lands on -1 and z = -3 on 1.
    result(2, 2) = -2 / (far - near);
    result(0, 3) = -(right + left) / (right - left);
    result(1, 3) = -(top + bottom) / (top - bottom);
    result(2, 3) = -(far + near) / (far - near);
    return result;
}

Matrix4 Matrix4::Perspective(float verticalDegrees, float aspect, float near, float far)
{
    // Half the height of the view at the near plane: 90 degrees and near 1 give 1.
    const float top = near * std::tan(verticalDegrees / 2 * degreesToRadians);
    return Frustum(-top * aspect, top * aspect, -top, top, near, far);
}

Matrix4 Matrix4::Frustum(float left, float right, float bottom, float top, float near, float far)
{
    Matrix4 result;
    result(0, 0) = 2 * near / (right - left);
    result(0, 2) = (right + left) / (right - left);
    result(1, 1) = 2 * near / (top - bottom);
    result(1, 2) = (top + bottom) / (top - bottom);
    result(2, 2) = -(far + near) / (far - near);
    result(2, 3) = -2 * far * near / (far - near);
    // Makes w equal to -z, the distance in front of the eye. The identity's 1 in the last corner
    // has to go, or it would be added to that.
    result(3, 2) = -1;
    result(3, 3) = 0;
    return result;
}

Vector3 Matrix4::MultiplyPointProjective(const Vector3& point) const
{
    const Matrix4& m = *this;
    const float w = m(3, 0) * point.x + m(3, 1) * point.y + m(3, 2) * point.z + m(3, 3);
    // Points behind the eye of a frustum have a negative w and are still divided, so they come out
    // mirrored.
    return std::abs(w) > 1e-7f ? MultiplyPoint(point) / w : Vector3::Zero;
}

Matrix4 Matrix4::Inverse() const
{
    // By cross products of the columns' upper three elements (a to d) and the last row (x to w).
    const Matrix4& m = *this;
    const Vector3 a{m(0, 0), m(1, 0), m(2, 0)};
    const Vector3 b{m(0, 1), m(1, 1), m(2, 1)};
    const Vector3 c{m(0, 2), m(1, 2), m(2, 2)};
    const Vector3 d{m(0, 3), m(1, 3), m(2, 3)};
    const float x = m(3, 0), y = m(3, 1), z = m(3, 2), w = m(3, 3);

    Vector3 s = Cross(a, b);
    Vector3 t = Cross(c, d);
    Vector3 u = a * y - b * x;
    Vector3 v = c * w - d * z;
    const float determinant = Dot(s, v) + Dot(t, u);
    // The inner braces clear the array; a plain {} would give the identity. Only an exact 0 stops
    // here.
    if (determinant == 0) return {{}};

    // Each term of the rows below has just one of these four as a factor, so dividing them divides
    // the whole inverse.
    s /= determinant;
    t /= determinant;
    u /= determinant;
    v /= determinant;

    Matrix4 result;
    const auto setRow = [&result](int row, const Vector3& start, float last)
    {
        result(row, 0) = start.x;
        result(row, 1) = start.y;
        result(row, 2) = start.z;
        result(row, 3) = last;
    };
    // Without projection x, y and z are 0 and w is 1, so u is 0, v is c and the last row becomes 0
    // 0 0 1.
    setRow(0, Cross(b, v) + t * y, -Dot(b, t));
    setRow(1, Cross(v, a) - t * x, Dot(a, t));
    setRow(2, Cross(d, u) + s * w, -Dot(d, s));
    setRow(3, Cross(u, c) - s * z, Dot(c, s));
    return result;
}

Matrix4 operator*(const Matrix4& a, const Matrix4& b)
{
    // A separate result keeps `m = m * n` from reading elements already overwritten. Scaling by 2
    // times moving by 3 moves by 6.
    Matrix4 result;
    for (int column = 0; column < 4; ++column)
        for (int row = 0; row < 4; ++row)
            result(row, column) = a(row, 0) * b(0, column) + a(row, 1) * b(1, column) + a(row, 2) * b(2, column) +
                                  a(row, 3) * b(3, column);
    return result;
}

} // namespace engine
