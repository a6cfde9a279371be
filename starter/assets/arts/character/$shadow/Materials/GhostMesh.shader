name: GhostMesh
properties:
  _Color "1 1 1 1"
  _FadeInOutAlpha "1 0 0 0"
