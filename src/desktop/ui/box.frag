#version 330

in vec2 local;
in vec4 ink;
in vec4 inside;
flat in vec2 halfSize;
flat in float perUnit;
flat in vec4 vForm;      // kind, border width, softness
flat in vec4 vSource;    // radii
flat in vec4 vBorder;
out vec4 colour;

void main()
{
    vec2 side = local.x < 0.0 ? vSource.xw : vSource.yz;
    float radius = min(local.y < 0.0 ? side.x : side.y, min(halfSize.x, halfSize.y));
    vec2 q = abs(local) - halfSize + radius;
    float distance = min(max(q.x, q.y), 0.0) + length(max(q, 0.0)) - radius;
    float border = vForm.y > 0.0 ? clamp(0.5 + (distance + vForm.y) * perUnit, 0.0, 1.0) : 0.0;
    float edge = clamp(0.5 - distance * perUnit, 0.0, 1.0);
    float soft = clamp(0.5 - 0.5 * distance / max(vForm.z, 0.001), 0.0, 1.0);
    float shown = vForm.z > 0.0 ? soft * soft * (3.0 - 2.0 * soft) : edge;
    vec4 cut = clamp(inside, 0.0, 1.0);
    colour = mix(ink, vBorder, border) * (shown * cut.x * cut.y * cut.z * cut.w);
}
