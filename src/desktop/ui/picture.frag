#version 330

in vec2 uv;
in vec2 local;
in vec4 ink;
in vec4 inside;
flat in vec2 halfSize;
flat in float perUnit;
flat in vec4 vForm;      // kind, corner radius
flat in vec4 vSource;
flat in vec2 vState;     // grey, sweep
uniform sampler2D sheet;
out vec4 colour;

void main()
{
    // A small picture is read from a mipmap, where a texel at the edge of the cell reaches into the next picture.
    vec2 rim = min((vSource.zw - vSource.xy) / (2.0 * halfSize * perUnit), (vSource.zw - vSource.xy) * 0.5);
    colour = textureGrad(sheet, clamp(uv, vSource.xy + rim, vSource.zw - rim), dFdx(uv), dFdy(uv)) * ink;
    float radius = min(vForm.y, min(halfSize.x, halfSize.y));
    vec2 q = abs(local) - halfSize + radius;
    float distance = min(max(q.x, q.y), 0.0) + length(max(q, 0.0)) - radius;
    float shown = radius > 0.0 ? clamp(0.5 - distance * perUnit, 0.0, 1.0) : 1.0;
    // The picture is revealed clockwise, starting at the top.
    if (vState.y < 1.0) shown *= step(fract(atan(local.x, -local.y) / 6.2831853), vState.y);
    vec4 cut = clamp(inside, 0.0, 1.0);
    float light = dot(colour.rgb, vec3(0.30, 0.59, 0.11));
    colour.rgb = mix(colour.rgb, vec3(light * 0.7 + 0.24 * colour.a), vState.x);
    colour *= shown * cut.x * cut.y * cut.z * cut.w;
}
