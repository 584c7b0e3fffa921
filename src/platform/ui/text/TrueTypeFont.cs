using System.Buffers.Binary;
using System.Numerics;

namespace Wendmoor.Platform.Ui;

/// <summary>
/// Reads metrics and glyph shapes from a .ttf or .ttc file, so that text can be measured without a window. All measurements are in ems, and y
/// increases downwards from the baseline.
/// </summary>
public sealed class TrueTypeFont
{
    readonly byte[] data;
    readonly Dictionary<string, int> tables = [];
    readonly int unitsPerEm, horizontalMetricCount, characterMap;
    readonly bool hasLongOffsets;

    public float Ascent { get; }

    public TrueTypeFont(byte[] data)
    {
        this.data = data;
        int start = ReadUInt32(0) == 0x74746366 ? (int)ReadUInt32(12) : 0;   // a "ttcf" file is a collection, of which only the first font is used
        for (int i = 0, at = start + 12; i < ReadUInt16(start + 4); i++, at += 16)
            tables[System.Text.Encoding.ASCII.GetString(data, at, 4)] = (int)ReadUInt32(at + 8);
        if (!tables.ContainsKey("glyf")) throw new NotSupportedException("Only fonts with TrueType outlines are read.");

        unitsPerEm = ReadUInt16(tables["head"] + 18);
        hasLongOffsets = ReadUInt16(tables["head"] + 50) != 0;
        Ascent = ReadInt16(tables["hhea"] + 4) / (float)unitsPerEm;
        horizontalMetricCount = ReadUInt16(tables["hhea"] + 34);
        characterMap = FindCharacterMap();
    }

    public float GetAdvance(int glyph) =>
        ReadUInt16(tables["hmtx"] + 4 * Math.Min(glyph, horizontalMetricCount - 1)) / (float)unitsPerEm;

    /// <summary>Returns 0 if the font lacks the character.</summary>
    public int GetGlyphIndex(int character)
    {
        if (characterMap == 0) return 0;
        if (ReadUInt16(characterMap) == 12)
        {
            // This is a binary search, because there may be thousands of ranges.
            for (int low = 0, high = (int)ReadUInt32(characterMap + 12) - 1; low <= high;)
            {
                int middle = (low + high) / 2, at = characterMap + 16 + 12 * middle;
                if (character < ReadUInt32(at)) high = middle - 1;
                else if (character > ReadUInt32(at + 4)) low = middle + 1;
                else return (int)(ReadUInt32(at + 8) + character - ReadUInt32(at));
            }
            return 0;
        }
        if (character > 0xFFFF) return 0;
        int ends = characterMap + 14, doubledSegmentCount = ReadUInt16(characterMap + 6);
        for (int i = 0; i < doubledSegmentCount; i += 2)
        {
            if (character > ReadUInt16(ends + i)) continue;
            int starts = ends + doubledSegmentCount + 2, deltas = starts + doubledSegmentCount, offsets = deltas + doubledSegmentCount;
            if (character < ReadUInt16(starts + i)) return 0;
            int offset = ReadUInt16(offsets + i);
            if (offset == 0) return (character + ReadUInt16(deltas + i)) & 0xFFFF;
            int glyph = ReadUInt16(offsets + i + offset + 2 * (character - ReadUInt16(starts + i)));
            return glyph == 0 ? 0 : (glyph + ReadUInt16(deltas + i)) & 0xFFFF;
        }
        return 0;
    }

    public Outline GetOutline(int glyph)
    {
        var outline = new Outline();
        AddGlyph(outline, glyph, Matrix3x2.CreateScale(1f / unitsPerEm, -1f / unitsPerEm), depth: 0);
        return outline;
    }

    int FindCharacterMap()
    {
        int map = tables["cmap"], best = 0;
        for (int i = 0, at = map + 4; i < ReadUInt16(map + 2); i++, at += 8)
        {
            int table = map + (int)ReadUInt32(at + 4), format = ReadUInt16(table);
            if (format == 12) return table;
            if (format == 4) best = table;
        }
        return best;
    }

    void AddGlyph(Outline outline, int glyph, Matrix3x2 transform, int depth)
    {
        int index = tables["loca"], first = ReadGlyphOffset(glyph), end = ReadGlyphOffset(glyph + 1);
        if (first == end || depth > 5) return;
        int at = tables["glyf"] + first, contourCount = ReadInt16(at);
        if (contourCount >= 0) AddContours(outline, at + 10, contourCount, transform);
        else AddParts(outline, at + 10, transform, depth);

        int ReadGlyphOffset(int g) => hasLongOffsets ? (int)ReadUInt32(index + 4 * g) : 2 * ReadUInt16(index + 2 * g);
    }

    void AddParts(Outline outline, int at, Matrix3x2 transform, int depth)
    {
        int flags;
        do
        {
            flags = ReadUInt16(at);
            int glyph = ReadUInt16(at + 2);
            at += 4;
            bool hasWordOffsets = (flags & 1) != 0;
            var offset = hasWordOffsets ? new Vector2(ReadInt16(at), ReadInt16(at + 2)) : new Vector2((sbyte)data[at], (sbyte)data[at + 1]);
            at += hasWordOffsets ? 4 : 2;
            var partTransform = Matrix3x2.Identity;
            if ((flags & 0x08) != 0) { partTransform.M11 = partTransform.M22 = ReadRatio(at); at += 2; }
            else if ((flags & 0x40) != 0) { partTransform.M11 = ReadRatio(at); partTransform.M22 = ReadRatio(at + 2); at += 4; }
            else if ((flags & 0x80) != 0)
            {
                partTransform = new Matrix3x2(ReadRatio(at), ReadRatio(at + 2), ReadRatio(at + 4), ReadRatio(at + 6), 0,
                0); at += 8;
            }
            partTransform.Translation = offset;
            AddGlyph(outline, glyph, partTransform * transform, depth + 1);
        } while ((flags & 0x20) != 0);

        float ReadRatio(int position) => ReadInt16(position) / 16384f;
    }

    void AddContours(Outline outline, int at, int contourCount, Matrix3x2 transform)
    {
        int ends = at, pointCount = contourCount == 0 ? 0 : ReadUInt16(at + 2 * (contourCount - 1)) + 1;
        at += 2 * contourCount;
        at += 2 + ReadUInt16(at);   // skip the hinting program

        var flags = new byte[pointCount];
        for (int i = 0; i < pointCount;)
        {
            byte flag = data[at++];
            int times = (flag & 8) != 0 ? data[at++] + 1 : 1;
            while (times-- > 0 && i < pointCount) flags[i++] = flag;
        }
        var x = ReadCoordinates(0x02, 0x10);
        var y = ReadCoordinates(0x04, 0x20);

        for (int contour = 0, first = 0; contour < contourCount; contour++)
        {
            int last = ReadUInt16(ends + 2 * contour), count = last - first + 1, from = first;
            if (count > 2)
            {
                Vector2 GetPoint(int i) => Vector2.Transform(new Vector2(x[from + i % count], y[from + i % count]), transform);
                bool IsOnCurve(int i) => (flags[from + i % count] & 1) != 0;
                int begin = 0;
                while (begin < count && !IsOnCurve(begin)) begin++;
                outline.MoveTo(begin < count ? GetPoint(begin) : (GetPoint(0) + GetPoint(count - 1)) / 2);
                if (begin == count) begin = -1;   // if no point is on the curve, the contour starts between two control points
                for (int i = begin + 1; i <= begin + count; i++)
                {
                    if (IsOnCurve(i)) outline.LineTo(GetPoint(i));
                    else if (IsOnCurve(i + 1) && i < begin + count) outline.QuadTo(GetPoint(i), GetPoint(++i));
                    else outline.QuadTo(GetPoint(i), (GetPoint(i) + GetPoint(i + 1)) / 2);
                }
            }
            first = last + 1;
        }

        int[] ReadCoordinates(int isByte, int isSameOrPositive)
        {
            var values = new int[pointCount];
            for (int i = 0, value = 0; i < pointCount; i++)
            {
                bool isSameOrPositiveSet = (flags[i] & isSameOrPositive) != 0;
                if ((flags[i] & isByte) != 0) value += isSameOrPositiveSet ? data[at++] : -data[at++];
                else if (!isSameOrPositiveSet) { value += ReadInt16(at); at += 2; }
                values[i] = value;
            }
            return values;
        }
    }

    int ReadUInt16(int at) => BinaryPrimitives.ReadUInt16BigEndian(data.AsSpan(at));
    int ReadInt16(int at) => BinaryPrimitives.ReadInt16BigEndian(data.AsSpan(at));
    uint ReadUInt32(int at) => BinaryPrimitives.ReadUInt32BigEndian(data.AsSpan(at));
}
